import Capacitor

/// Calls WeChat and Alipay. Their libraries read data of the phone, so they start with the first call that needs them:
/// when the app starts, the user may not have agreed to its privacy policy yet.
@objc(PartnerAppsPlugin)
class PartnerAppsPlugin: CAPPlugin, CAPBridgedPlugin, WXApiDelegate {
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

    /// With this link name, Alipay opens the app again. Info.plist contains it, too.
    private static let alipayScheme = "velmoraalipay"

    private static weak var loaded: PartnerAppsPlugin?

    /// Calls that wait for an answer, by the type of WeChat's answer. An answer belongs to the latest call of its type:
    /// the user has left the other app without answering the earlier ones, and the app finds out about those in another
    /// way.
    private var waiting: [ObjectIdentifier: CAPPluginCall] = [:]
    private var alipayCall: CAPPluginCall?

    /// True when WeChat's library has started.
    private var isWeixinReady = false

    /// The universal link with which WeChat opens the app again.
    private var weixinLink: String {
        return getConfig().getString("weixinUniversalLink") ?? ""
    }

    override func load() {
        Self.loaded = self
    }

    // MARK: - Answers, which arrive as links

    /// Returns true if a link is an answer of WeChat or Alipay. The app must not open it as a page.
    static func take(_ link: URL) -> Bool {
        if link.scheme == alipayScheme {
            if let plugin = loaded, plugin.alipayCall != nil {
                AlipaySDK.defaultService().processOrder(withPaymentResult: link) { plugin.endAlipay($0) }
            }
            return true
        }
        // The name of WeChat's links is the app's id at WeChat.
        guard link.scheme?.hasPrefix("wx") == true else { return false }
        if let plugin = loaded, plugin.isWeixinReady { WXApi.handleOpen(link, delegate: plugin) }
        return true
    }

    static func take(_ activity: NSUserActivity) -> Bool {
        guard let plugin = loaded, let link = activity.webpageURL?.absoluteString else { return false }
        guard !plugin.weixinLink.isEmpty, link.hasPrefix(plugin.weixinLink) else { return false }
        if plugin.isWeixinReady { WXApi.handleOpenUniversalLink(activity, delegate: plugin) }
        return true
    }

    func onResp(_ answer: BaseResp) {
        guard let call = waiting.removeValue(forKey: ObjectIdentifier(type(of: answer))) else { return }
        if answer.errCode != 0 {
            call.reject(answer.errCode == -2 ? "cancel -2" : "\(answer.errCode)")
        } else if let code = (answer as? SendAuthResp)?.code {
            call.resolve(["code": code])
        } else {
            call.resolve()
        }
    }

    private func endAlipay(_ answer: [AnyHashable: Any]?) {
        let status = "\(answer?["resultStatus"] ?? "6004")"
        if status == "9000" { alipayCall?.resolve() } else { alipayCall?.reject(status) }
        alipayCall = nil
    }

    // MARK: - Calls

    @objc func getInstalled(_ call: CAPPluginCall) {
        DispatchQueue.main.async {
            call.resolve(["weixin": Self.isInstalled("weixin"), "alipay": Self.isInstalled("alipays")])
        }
    }

    /// Rejects with "cancel -2" if the user cancels, else with WeChat's code.
    @objc func payWithWeixin(_ call: CAPPluginCall) {
        let order = call.getObject("order") ?? [:]
        let text = { (name: String) in order[name].map { "\($0)" } ?? "" }
        let request = PayReq()
        request.partnerId = text("partnerid")
        request.prepayId = text("prepayid")
        request.package = text("package")
        request.nonceStr = text("noncestr")
        request.timeStamp = UInt32(text("timestamp")) ?? 0
        request.sign = text("sign")
        send(request, call, until: PayResp.self)
    }

    /// Rejects with Alipay's code: "6001" if the user cancels, "6004" if the result is unknown.
    @objc func payWithAlipay(_ call: CAPPluginCall) {
        DispatchQueue.main.async {
            self.alipayCall = call
            AlipaySDK.defaultService().payOrder(call.getString("order"), fromScheme: Self.alipayScheme) {
                self.endAlipay($0)
            }
        }
    }

    /// WeChat sends a card to a chat by default.
    @objc func share(_ call: CAPPluginCall) {
        let miniProgram = call.getObject("miniProgram") ?? [:]
        let card = WXMiniProgramObject()
        card.userName = miniProgram["id"] as? String ?? ""
        card.path = miniProgram["path"] as? String
        card.miniProgramType = Self.versionOf(miniProgram["type"])
        card.webpageUrl = miniProgram["webUrl"] as? String ?? ""
        card.hdImageData = Data(base64Encoded: call.getString("picture") ?? "")
        let message = WXMediaMessage()
        message.title = call.getString("title") ?? ""
        message.mediaObject = card
        let request = SendMessageToWXReq()
        request.bText = false
        request.message = message
        send(request, call)
    }

    @objc func launchMiniProgram(_ call: CAPPluginCall) {
        let request = WXLaunchMiniProgramReq()
        request.userName = call.getString("id") ?? ""
        request.path = call.getString("path")
        request.miniProgramType = Self.versionOf(call.getInt("type"))
        request.extMsg = call.getString("extraData")
        send(request, call)
    }

    @objc func getLoginCode(_ call: CAPPluginCall) {
        let request = SendAuthReq()
        request.scope = "snsapi_userinfo"
        send(request, call, until: SendAuthResp.self)
    }

    @objc func openCustomerServiceChat(_ call: CAPPluginCall) {
        let request = WXOpenCustomerServiceReq()
        request.corpid = call.getString("corpId")
        request.url = call.getString("url")
        send(request, call)
    }

    private static func isInstalled(_ scheme: String) -> Bool {
        return URL(string: "\(scheme)://").map { UIApplication.shared.canOpenURL($0) } == true
    }

    private static func versionOf(_ type: Any?) -> WXMiniProgramType {
        return type as? Int == 2 ? .preview : .release
    }

    /// With `answer`, the call resolves with WeChat's answer. Otherwise it resolves when WeChat opens, because WeChat
    /// doesn't report how a card, a mini program or a chat has ended.
    private func send(_ request: BaseReq, _ call: CAPPluginCall, until answer: BaseResp.Type? = nil) {
        DispatchQueue.main.async {
            guard Self.isInstalled("weixin") else {
                call.reject("not installed")
                return
            }
            if !self.isWeixinReady {
                let appId = self.getConfig().getString("weixinAppId") ?? ""
                self.isWeixinReady = WXApi.registerApp(appId, universalLink: self.weixinLink)
            }
            guard self.isWeixinReady else {
                call.reject("not registered")
                return
            }
            if let answer = answer { self.waiting[ObjectIdentifier(answer)] = call }
            WXApi.send(request) { isSent in
                if !isSent { call.reject("not sent") } else if answer == nil { call.resolve() }
            }
        }
    }
}
