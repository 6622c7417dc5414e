package com.velmora.plus;

import android.util.Base64;
import com.alipay.sdk.app.PayTask;
import com.getcapacitor.JSObject;
import com.getcapacitor.Logger;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import com.tencent.mm.opensdk.constants.Build;
import com.tencent.mm.opensdk.modelbase.BaseReq;
import com.tencent.mm.opensdk.modelbase.BaseResp;
import com.tencent.mm.opensdk.modelbiz.WXLaunchMiniProgram;
import com.tencent.mm.opensdk.modelbiz.WXOpenCustomerServiceChat;
import com.tencent.mm.opensdk.modelmsg.SendAuth;
import com.tencent.mm.opensdk.modelmsg.SendMessageToWX;
import com.tencent.mm.opensdk.modelmsg.WXMediaMessage;
import com.tencent.mm.opensdk.modelmsg.WXMiniProgramObject;
import com.tencent.mm.opensdk.modelpay.PayReq;
import com.tencent.mm.opensdk.openapi.IWXAPI;
import com.tencent.mm.opensdk.openapi.WXAPIFactory;
import java.util.Map;
import java.util.concurrent.ConcurrentHashMap;

/**
 * Calls WeChat and Alipay. Their libraries read data of the phone, so they start with the first call that needs them:
 * when the app starts, the user may not have agreed to its privacy policy yet.
 */
@CapacitorPlugin(name = "PartnerApps")
public class PartnerAppsPlugin extends Plugin {

    private static final String WEIXIN = "com.tencent.mm";
    private static final String ALIPAY = "com.eg.android.AlipayGphone";

    /**
     * Calls that wait for an answer of WeChat, by type. An answer belongs to the latest call of its type: the user has
     * left WeChat without answering the earlier ones, and the app finds out about those in another way.
     */
    private static final Map<Integer, PluginCall> WAITING = new ConcurrentHashMap<>();

    /** Null until the first call. */
    static volatile IWXAPI weixin;

    /** The web view is gone, so nobody receives the answers. */
    @Override
    protected void handleOnDestroy() {
        WAITING.clear();
    }

    @PluginMethod
    public void getInstalled(PluginCall call) {
        call.resolve(new JSObject().put("weixin", isInstalled(WEIXIN)).put("alipay", isInstalled(ALIPAY)));
    }

    /** Rejects with "cancel -2" if the user cancels, else with WeChat's code. */
    @PluginMethod
    public void payWithWeixin(PluginCall call) {
        JSObject order = call.getObject("order");
        PayReq request = new PayReq();
        request.appId = order.getString("appid");
        request.partnerId = order.getString("partnerid");
        request.prepayId = order.getString("prepayid");
        request.packageValue = order.getString("package");
        request.nonceStr = order.getString("noncestr");
        request.timeStamp = order.getString("timestamp");
        request.sign = order.getString("sign");
        send(call, request, true);
    }

    /** Rejects with Alipay's code: "6001" if the user cancels, "6004" if the result is unknown. */
    @PluginMethod
    public void payWithAlipay(PluginCall call) {
        // The call returns when the payment has ended, so it has its own thread.
        new Thread(() -> {
            String status = null;
            try {
                status = new PayTask(getActivity()).payV2(call.getString("order"), true).get("resultStatus");
            } catch (RuntimeException failure) {
                // Without this, the error would end the app, perhaps after the user has paid.
                Logger.error("Alipay", failure);
            }
            if ("9000".equals(status)) call.resolve();
            else call.reject(status == null ? "6004" : status);
        }).start();
    }

    /** WeChat sends a card to a chat by default. */
    @PluginMethod
    public void share(PluginCall call) {
        JSObject miniProgram = call.getObject("miniProgram");
        WXMiniProgramObject card = new WXMiniProgramObject();
        card.userName = miniProgram.getString("id");
        card.path = miniProgram.getString("path");
        card.miniprogramType = miniProgram.getInteger("type", 0);
        card.webpageUrl = miniProgram.getString("webUrl");
        SendMessageToWX.Req request = new SendMessageToWX.Req();
        request.message = new WXMediaMessage(card);
        request.message.title = call.getString("title");
        request.message.thumbData = Base64.decode(call.getString("picture"), Base64.DEFAULT);
        send(call, request, false);
    }

    @PluginMethod
    public void launchMiniProgram(PluginCall call) {
        WXLaunchMiniProgram.Req request = new WXLaunchMiniProgram.Req();
        request.userName = call.getString("id");
        request.path = call.getString("path");
        request.miniprogramType = call.getInt("type", 0);
        request.extData = call.getString("extraData", "");
        send(call, request, false);
    }

    @PluginMethod
    public void getLoginCode(PluginCall call) {
        SendAuth.Req request = new SendAuth.Req();
        request.scope = "snsapi_userinfo";
        send(call, request, true);
    }

    @PluginMethod
    public void openCustomerServiceChat(PluginCall call) {
        WXOpenCustomerServiceChat.Req request = new WXOpenCustomerServiceChat.Req();
        request.corpId = call.getString("corpId");
        request.url = call.getString("url");
        send(call, request, false);
    }

    private boolean isInstalled(String app) {
        return getContext().getPackageManager().getLaunchIntentForPackage(app) != null;
    }

    /**
     * With `isAnswered`, the call resolves with WeChat's answer. Otherwise it resolves when WeChat opens, because WeChat
     * doesn't report how a card, a mini program or a chat has ended.
     */
    private void send(PluginCall call, BaseReq request, boolean isAnswered) {
        if (!isInstalled(WEIXIN)) {
            call.reject("not installed");
            return;
        }
        if (weixin == null) {
            String appId = getConfig().getString("weixinAppId");
            weixin = WXAPIFactory.createWXAPI(getContext().getApplicationContext(), appId, true);
            weixin.registerApp(appId);
        }
        boolean isChat = request instanceof WXOpenCustomerServiceChat.Req;
        if (isChat && weixin.getWXAppSupportAPI() < Build.SUPPORT_OPEN_CUSTOMER_SERVICE_CHAT) {
            call.reject("too old");
            return;
        }
        request.transaction = call.getCallbackId();
        if (isAnswered) WAITING.put(request.getType(), call);
        if (!weixin.sendReq(request)) {
            WAITING.remove(request.getType(), call);
            call.reject("not sent");
        } else if (!isAnswered) {
            call.resolve();
        }
    }

    static void end(BaseResp answer) {
        PluginCall call = WAITING.remove(answer.getType());
        if (call == null) return;
        if (answer.errCode == BaseResp.ErrCode.ERR_USER_CANCEL) {
            call.reject("cancel -2");
        } else if (answer.errCode != BaseResp.ErrCode.ERR_OK) {
            call.reject(String.valueOf(answer.errCode));
        } else if (answer instanceof SendAuth.Resp) {
            call.resolve(new JSObject().put("code", ((SendAuth.Resp) answer).code));
        } else {
            call.resolve();
        }
    }
}
