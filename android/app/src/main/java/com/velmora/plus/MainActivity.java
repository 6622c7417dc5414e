package com.velmora.plus;

import android.os.Bundle;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    @Override
    public void onCreate(Bundle savedInstanceState) {
        registerPlugin(PartnerAppsPlugin.class);
        registerPlugin(PartnerSitePlugin.class);
        registerPlugin(ProxyCheckPlugin.class);
        registerPlugin(ServicesPlugin.class);
        super.onCreate(savedInstanceState);
    }
}
