package com.velmora.plus;

import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;

/** Checks whether the phone uses a proxy, which could read the traffic. */
@CapacitorPlugin(name = "ProxyCheck")
public class ProxyCheckPlugin extends Plugin {

    @PluginMethod
    public void isProxySet(PluginCall call) {
        String host = System.getProperty("http.proxyHost");
        call.resolve(new JSObject().put("isSet", host != null && !host.isEmpty()));
    }
}
