package com.velmora.plus;

import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;

/**
 * WeChat and Alipay. The app speaks with them through their makers' libraries, which aren't part of this project: until
 * they are, both count as not installed. The app's id at WeChat is there: getConfig().getString("weixinAppId").
 */
@CapacitorPlugin(name = "PartnerApps")
public class PartnerAppsPlugin extends Plugin {

    @PluginMethod
    public void getInstalled(PluginCall call) {
        call.resolve(new JSObject().put("weixin", false).put("alipay", false));
    }

    /** Rejects with "cancel -2" when the user backs out, else with WeChat's number. */
    @PluginMethod
    public void payWithWeixin(PluginCall call) {
        refuse(call);
    }

    /** Rejects with Alipay's number: "6001" when the user backs out, "6004" when the outcome isn't known. */
    @PluginMethod
    public void payWithAlipay(PluginCall call) {
        refuse(call);
    }

    @PluginMethod
    public void share(PluginCall call) {
        refuse(call);
    }

    @PluginMethod
    public void launchMiniProgram(PluginCall call) {
        refuse(call);
    }

    @PluginMethod
    public void getLoginCode(PluginCall call) {
        refuse(call);
    }

    @PluginMethod
    public void openCustomerServiceChat(PluginCall call) {
        refuse(call);
    }

    private void refuse(PluginCall call) {
        call.reject("not installed");
    }
}
