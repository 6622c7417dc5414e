package com.velmora.plus;

import android.view.View;
import android.view.ViewGroup;
import androidx.core.graphics.Insets;
import androidx.core.view.ViewCompat;
import androidx.core.view.WindowCompat;
import androidx.core.view.WindowInsetsCompat;
import com.capacitorjs.plugins.statusbar.StatusBarPlugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import com.getcapacitor.util.WebColor;

/**
 * Replaces Capacitor's plugin from Android 15 on, where apps are drawn beneath the system's bars and the keyboard.
 * Leaves space for them, and colours the background of the status bar.
 */
@CapacitorPlugin(name = "StatusBar")
public class SystemBarsPlugin extends StatusBarPlugin {

    private static final int COVERED =
        WindowInsetsCompat.Type.systemBars() | WindowInsetsCompat.Type.displayCutout() | WindowInsetsCompat.Type.ime();

    /** The background of the status bar. Behind the other bars, the window's own background is visible. */
    private View top;

    @Override
    public void load() {
        super.load();
        // Some phones exempt apps from that. This one is drawn beneath the bars on all of them.
        WindowCompat.setDecorFitsSystemWindows(getActivity().getWindow(), false);
        top = new View(getActivity());
        getActivity().addContentView(top, new ViewGroup.LayoutParams(ViewGroup.LayoutParams.MATCH_PARENT, 0));
        // Contains the partners' sites, too.
        View parent = (View) getBridge().getWebView().getParent();
        ViewCompat.setOnApplyWindowInsetsListener(parent, (views, insets) -> {
            Insets covered = insets.getInsets(COVERED);
            top.getLayoutParams().height = covered.top;
            ViewGroup.MarginLayoutParams place = (ViewGroup.MarginLayoutParams) views.getLayoutParams();
            place.setMargins(covered.left, covered.top, covered.right, covered.bottom);
            views.setLayoutParams(place);
            // Otherwise the web views in it would leave the same room again.
            return WindowInsetsCompat.CONSUMED;
        });
    }

    @Override
    @PluginMethod
    public void setBackgroundColor(PluginCall call) {
        getActivity()
            .runOnUiThread(() -> {
                try {
                    top.setBackgroundColor(WebColor.parseColor(call.getString("color")));
                    // Phones that exempt the app paint the window's own colour above it.
                    super.setBackgroundColor(call);
                } catch (RuntimeException failure) {
                    call.reject(failure.toString());
                }
            });
    }
}
