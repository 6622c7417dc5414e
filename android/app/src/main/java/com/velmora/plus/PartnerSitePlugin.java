package com.velmora.plus;

import android.annotation.SuppressLint;
import android.app.AlertDialog;
import android.content.Intent;
import android.net.Uri;
import android.os.SystemClock;
import android.view.View;
import android.view.ViewGroup;
import android.webkit.GeolocationPermissions;
import android.webkit.PermissionRequest;
import android.webkit.WebResourceError;
import android.webkit.WebResourceRequest;
import android.webkit.WebView;
import android.webkit.WebViewClient;
import androidx.activity.OnBackPressedCallback;
import androidx.webkit.WebViewCompat;
import com.getcapacitor.BridgeWebChromeClient;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.net.URISyntaxException;
import java.util.ArrayList;
import java.util.Arrays;
import java.util.Collections;
import java.util.HashMap;
import java.util.List;
import java.util.Map;
import java.util.Set;

/** Shows partner sites. Each one has its own web view above the app, without access to the app's plugins. */
@CapacitorPlugin(name = "PartnerSite")
public class PartnerSitePlugin extends Plugin {

    /** The name of the object that sites send messages to. Some sites define an "app" of their own. */
    private static final String RECEIVER = "velmoraApp";

    /** In a browser, sites post messages to the page around their frame. Here, this script passes them on. */
    private static final String RELAY =
        "addEventListener('message', ({ source, data }) => source === window && " +
        RECEIVER +
        ".postMessage(JSON.stringify(data)))";

    /** Addresses that the site shows itself. All others open other apps: the dialer, payment apps and so on. */
    private static final List<String> SHOWN = Arrays.asList("https", "http", "about", "blob", "data");

    /** In milliseconds: how long after a touch a site may open other apps. */
    private static final int LONGEST_STEP = 5000;

    private final Map<Integer, WebView> sites = new HashMap<>();
    private BridgeWebChromeClient dialogs;
    private OnBackPressedCallback backInSite;

    @Override
    public void load() {
        dialogs = new SiteDialogs();
        backInSite = new OnBackPressedCallback(false) {
            @Override
            public void handleOnBackPressed() {
                WebView site = shownSite();
                if (site != null) site.goBack();
            }
        };
    }

    /**
     * The callback added last runs first. The app adds its own again each time it comes to the foreground, so this one
     * has to be added again, too.
     */
    @Override
    protected void handleOnResume() {
        super.handleOnResume();
        backInSite.remove();
        getActivity().getOnBackPressedDispatcher().addCallback(backInSite);
    }

    @PluginMethod
    public void open(PluginCall call) {
        int id = call.getInt("id");
        String address = call.getString("address");
        String origin = call.getString("origin");
        getActivity()
            .runOnUiThread(() -> {
                remove(id);
                WebView site = createSite(id, origin);
                sites.put(id, site);
                site.loadUrl(address);
                call.resolve();
            });
    }

    @PluginMethod
    public void show(PluginCall call) {
        int id = call.getInt("id");
        JSObject place = call.getObject("place");
        getActivity()
            .runOnUiThread(() -> {
                WebView site = sites.get(id);
                if (site != null) {
                    if (place != null) put(site, place);
                    site.setVisibility(place != null ? View.VISIBLE : View.INVISIBLE);
                    updateBack();
                }
                call.resolve();
            });
    }

    @PluginMethod
    public void close(PluginCall call) {
        int id = call.getInt("id");
        getActivity()
            .runOnUiThread(() -> {
                remove(id);
                call.resolve();
            });
    }

    @PluginMethod
    public void closeAll(PluginCall call) {
        getActivity()
            .runOnUiThread(() -> {
                for (Integer id : new ArrayList<>(sites.keySet())) remove(id);
                call.resolve();
            });
    }

    @SuppressLint({ "ClickableViewAccessibility", "SetJavaScriptEnabled" })
    private WebView createSite(int id, String origin) {
        WebView site = new WebView(getActivity());
        site.getSettings().setJavaScriptEnabled(true);
        site.getSettings().setDomStorageEnabled(true);
        site.getSettings().setAllowFileAccess(false);
        site.getSettings().setUserAgentString(site.getSettings().getUserAgentString() + " VelmoraPlus");
        site.setVisibility(View.INVISIBLE);
        site.setWebChromeClient(dialogs);
        SiteClient client = new SiteClient(id);
        site.setWebViewClient(client);
        site.setOnTouchListener((view, touch) -> {
            client.lastTouch = touch.getEventTime();
            return false;
        });
        // Files that a web view can't show open in the browser.
        site.setDownloadListener((file, agent, disposition, type, length) -> {
            openOutside(file);
            if (site.copyBackForwardList().getSize() == 0) tell("error", id, new JSObject());
        });
        // Pages of other origins can't send messages to the app.
        Set<String> origins = Collections.singleton(origin);
        WebViewCompat.addWebMessageListener(site, RECEIVER, origins, (view, message, source, isMainFrame, reply) -> {
            if (isMainFrame) tell("message", id, new JSObject().put("record", message.getData()));
        });
        WebViewCompat.addDocumentStartJavaScript(site, RELAY, origins);
        ((ViewGroup) getBridge().getWebView().getParent()).addView(site, 0, 0);
        site.bringToFront();
        return site;
    }

    /** `place` is in the pixels of the app's web view. */
    private void put(WebView site, JSObject place) {
        View app = getBridge().getWebView();
        float scale = getActivity().getResources().getDisplayMetrics().density;
        ViewGroup.LayoutParams size = site.getLayoutParams();
        size.width = Math.round((float) place.optDouble("width") * scale);
        size.height = Math.round((float) place.optDouble("height") * scale);
        site.setLayoutParams(size);
        site.setX(app.getX() + (float) place.optDouble("x") * scale);
        site.setY(app.getY() + (float) place.optDouble("y") * scale);
    }

    private void remove(int id) {
        WebView site = sites.remove(id);
        if (site == null) return;
        ((ViewGroup) site.getParent()).removeView(site);
        site.destroy();
        updateBack();
    }

    private static String originOf(Uri address) {
        String port = address.getPort() < 0 ? "" : ":" + address.getPort();
        return address.getScheme() + "://" + address.getHost() + port;
    }

    private WebView shownSite() {
        for (WebView site : sites.values()) if (site.getVisibility() == View.VISIBLE) return site;
        return null;
    }

    /** "Back" first goes back in the site, and then in the app. */
    private void updateBack() {
        WebView site = shownSite();
        backInSite.setEnabled(site != null && site.canGoBack());
    }

    /** Some sites name the app to open in an address that begins with "intent:". */
    private void openOutside(String address) {
        try {
            Intent intent = Intent.parseUri(address, Intent.URI_INTENT_SCHEME);
            // Only opens what apps offer to all web sites.
            intent.addCategory(Intent.CATEGORY_BROWSABLE);
            intent.setComponent(null);
            intent.setSelector(null);
            getActivity().startActivity(intent);
        } catch (URISyntaxException | RuntimeException ignored) {
            // No app on the phone can open it.
        }
    }

    private void tell(String event, int id, JSObject data) {
        notifyListeners(event, data.put("id", id));
    }

    /**
     * The same dialogs as in the app's web view. Only the partner's own pages may ask for the camera and the position,
     * and the user decides.
     */
    private class SiteDialogs extends BridgeWebChromeClient {

        SiteDialogs() {
            super(getBridge());
        }

        @Override
        public void onPermissionRequest(PermissionRequest request) {
            ask(
                request.getOrigin(),
                R.string.site_asks_for_camera,
                () -> super.onPermissionRequest(request),
                request::deny
            );
        }

        @Override
        public void onGeolocationPermissionsShowPrompt(String origin, GeolocationPermissions.Callback callback) {
            ask(
                Uri.parse(origin),
                R.string.site_asks_for_position,
                () -> super.onGeolocationPermissionsShowPrompt(origin, callback),
                () -> callback.invoke(origin, false, false)
            );
        }

        private void ask(Uri site, int question, Runnable allow, Runnable refuse) {
            String[] partners = getConfig().getArray("partners", new String[0]);
            if (!Arrays.asList(partners).contains(originOf(site))) {
                refuse.run();
                return;
            }
            new AlertDialog.Builder(getActivity())
                .setMessage(getActivity().getString(question, site.getHost()))
                .setPositiveButton(R.string.allow, (dialog, button) -> allow.run())
                .setNegativeButton(R.string.refuse, (dialog, button) -> refuse.run())
                .setOnCancelListener((dialog) -> refuse.run())
                .show();
        }
    }

    private class SiteClient extends WebViewClient {

        private final int id;
        private long lastTouch;

        SiteClient(int id) {
            this.id = id;
        }

        @Override
        public boolean shouldOverrideUrlLoading(WebView site, WebResourceRequest request) {
            Uri address = request.getUrl();
            if (SHOWN.contains(address.getScheme())) return false;
            // A payment app is often opened after one or two redirects, which the user doesn't tap.
            boolean isAsked = request.hasGesture() || SystemClock.uptimeMillis() - lastTouch < LONGEST_STEP;
            if (isAsked) openOutside(address.toString());
            return true;
        }

        @Override
        public void onPageFinished(WebView site, String address) {
            tell("load", id, new JSObject());
        }

        @Override
        public void onReceivedError(WebView site, WebResourceRequest request, WebResourceError error) {
            if (request.isForMainFrame()) tell("error", id, new JSObject());
        }

        @Override
        public void doUpdateVisitedHistory(WebView site, String address, boolean isReload) {
            updateBack();
        }
    }
}
