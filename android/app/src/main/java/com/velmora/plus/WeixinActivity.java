package com.velmora.plus;

import android.app.Activity;
import android.content.Intent;
import android.os.Bundle;
import com.tencent.mm.opensdk.modelbase.BaseReq;
import com.tencent.mm.opensdk.modelbase.BaseResp;
import com.tencent.mm.opensdk.openapi.IWXAPIEventHandler;

/** An invisible activity that receives WeChat's answers. It also starts when a mini program opens the app. */
public class WeixinActivity extends Activity implements IWXAPIEventHandler {

    @Override
    protected void onCreate(Bundle savedInstanceState) {
        super.onCreate(savedInstanceState);
        // Null if the phone has ended the app meanwhile: then no call is waiting.
        if (PartnerAppsPlugin.weixin != null) PartnerAppsPlugin.weixin.handleIntent(getIntent(), this);
        if (isTaskRoot()) startActivity(new Intent(this, MainActivity.class));
        finish();
    }

    @Override
    public void onReq(BaseReq request) {}

    @Override
    public void onResp(BaseResp answer) {
        PartnerAppsPlugin.end(answer);
    }
}
