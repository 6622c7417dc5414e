package com.velmora.plus;

import android.app.Activity;
import android.content.Intent;
import android.os.Bundle;
import com.tencent.mm.opensdk.modelbase.BaseReq;
import com.tencent.mm.opensdk.modelbase.BaseResp;
import com.tencent.mm.opensdk.openapi.IWXAPIEventHandler;

/** Comes up unseen with WeChat's answers, and when somebody opens the app from a mini program. */
public class WeixinActivity extends Activity implements IWXAPIEventHandler {

    @Override
    protected void onCreate(Bundle savedInstanceState) {
        super.onCreate(savedInstanceState);
        // Once the phone has ended the app, nobody waits for the answer.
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
