package com.velmora.plus;

import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;

/** Whether the phone sends its traffic through a proxy, where others may read along. */
@CapacitorPlugin(name = "ProxyCheck")
public class ProxyCheckPlugin extends Plugin {

    @PluginMethod
    public void isProxySet(PluginCall call) {
        String host = System.getProperty("http.proxyHost");
        call.resolve(new JSObject().put("isSet", host != null && !host.isEmpty()));
    }
}
