package com.velmora.plus;

import android.content.Intent;
import android.os.Build;
import android.os.Bundle;
import com.getcapacitor.BridgeActivity;
import io.capawesome.capacitorjs.plugins.appshortcuts.AppShortcutsPlugin;

public class MainActivity extends BridgeActivity {

    @Override
    public void onCreate(Bundle savedInstanceState) {
        // If the phone restores an app that it had ended, the intent still contains the link or shortcut that once
        // opened it.
        boolean isFromHistory = (getIntent().getFlags() & Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0;
        if (savedInstanceState != null || isFromHistory) setIntent(new Intent());
        forgetOldLink(getIntent());
        registerPlugin(PartnerAppsPlugin.class);
        registerPlugin(PartnerSitePlugin.class);
        registerPlugin(ProxyCheckPlugin.class);
        registerPlugin(ServicesPlugin.class);
        // Replaces Capacitor's plugin of the same name: the last one counts, and `initialPlugins` are registered last.
        if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.VANILLA_ICE_CREAM) initialPlugins.add(SystemBarsPlugin.class);
        super.onCreate(savedInstanceState);
    }

    @Override
    protected void onNewIntent(Intent intent) {
        forgetOldLink(intent);
        super.onNewIntent(intent);
    }

    /** Removes an old link: a shortcut that was made while the app was open by a link contains that link. */
    private static void forgetOldLink(Intent intent) {
        if (intent.hasExtra(AppShortcutsPlugin.INTENT_EXTRA_ITEM_NAME)) intent.setData(null);
    }
}
