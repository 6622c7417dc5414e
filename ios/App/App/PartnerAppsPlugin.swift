import Capacitor

/// WeChat and Alipay. The app speaks with them through their makers' libraries, which aren't part of this project: until
/// they are, both count as not installed. The app's id at WeChat is there: getConfig().getString("weixinAppId").
@objc(PartnerAppsPlugin)
class PartnerAppsPlugin: CAPPlugin, CAPBridgedPlugin {
    let identifier = "PartnerAppsPlugin"
    let jsName = "PartnerApps"
    let pluginMethods: [CAPPluginMethod] = [
        CAPPluginMethod(name: "getInstalled", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "payWithWeixin", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "payWithAlipay", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "share", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "launchMiniProgram", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "getLoginCode", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "openCustomerServiceChat", returnType: CAPPluginReturnPromise)
    ]

    @objc func getInstalled(_ call: CAPPluginCall) {
        call.resolve(["weixin": false, "alipay": false])
    }

    /// Rejects with "cancel -2" when the user backs out, else with WeChat's number.
    @objc func payWithWeixin(_ call: CAPPluginCall) {
        refuse(call)
    }

    /// Rejects with Alipay's number: "6001" when the user backs out, "6004" when the outcome isn't known.
    @objc func payWithAlipay(_ call: CAPPluginCall) {
        refuse(call)
    }

    @objc func share(_ call: CAPPluginCall) {
        refuse(call)
    }

    @objc func launchMiniProgram(_ call: CAPPluginCall) {
        refuse(call)
    }

    @objc func getLoginCode(_ call: CAPPluginCall) {
        refuse(call)
    }

    @objc func openCustomerServiceChat(_ call: CAPPluginCall) {
        refuse(call)
    }

    private func refuse(_ call: CAPPluginCall) {
        call.reject("not installed")
    }
}
