import Capacitor
import WebKit

/// Shows partner sites. Each one has its own web view above the app, without access to the app's plugins.
@objc(PartnerSitePlugin)
class PartnerSitePlugin: CAPPlugin, CAPBridgedPlugin {
    let identifier = "PartnerSitePlugin"
    let jsName = "PartnerSite"
    let pluginMethods: [CAPPluginMethod] = [
        CAPPluginMethod(name: "open", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "show", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "close", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "closeAll", returnType: CAPPluginReturnPromise)
    ]

    private var sites: [Int: PartnerSite] = [:]

    @objc func open(_ call: CAPPluginCall) {
        guard let id = call.getInt("id"), let address = URL(string: call.getString("address") ?? ""),
            let origin = call.getString("origin")
        else {
            call.reject("no address")
            return
        }
        DispatchQueue.main.async {
            self.sites.removeValue(forKey: id)?.view.removeFromSuperview()
            let partners = self.getConfig().getArray("partners") as? [String] ?? []
            let dialogs = self.bridge?.webView?.uiDelegate
            let site = PartnerSite(origin: origin, partners: partners, dialogs: dialogs) { [weak self] event, data in
                self?.notifyListeners(event, data: data.merging(["id": id]) { $1 })
            }
            self.sites[id] = site
            self.bridge?.webView?.addSubview(site.view)
            site.view.load(URLRequest(url: address))
            call.resolve()
        }
    }

    @objc func show(_ call: CAPPluginCall) {
        let place = call.getObject("place")
        DispatchQueue.main.async {
            let view = self.sites[call.getInt("id") ?? 0]?.view
            if let place = place {
                let length = { (name: String) in (place[name] as? NSNumber)?.doubleValue ?? 0 }
                view?.frame = CGRect(x: length("x"), y: length("y"), width: length("width"), height: length("height"))
            }
            view?.isHidden = place == nil
            call.resolve()
        }
    }

    @objc func close(_ call: CAPPluginCall) {
        DispatchQueue.main.async {
            self.sites.removeValue(forKey: call.getInt("id") ?? 0)?.view.removeFromSuperview()
            call.resolve()
        }
    }

    @objc func closeAll(_ call: CAPPluginCall) {
        DispatchQueue.main.async {
            self.sites.values.forEach { $0.view.removeFromSuperview() }
            self.sites.removeAll()
            call.resolve()
        }
    }
}

private class PartnerSite: NSObject, WKNavigationDelegate, WKUIDelegate, WKScriptMessageHandler,
    UIGestureRecognizerDelegate {
    typealias Listener = (_ event: String, _ data: [String: Any]) -> Void

    /// In a browser, sites post messages to the page around their frame. Here, this script passes them on.
    private static let relay = """
    addEventListener('message', ({ source, data }) =>
        source === window && webkit.messageHandlers.app.postMessage(JSON.stringify(data)))
    """

    /// Addresses that the site shows itself. All others open other apps: the dialer, payment apps and so on.
    private static let shown = ["https", "http", "about", "blob", "data"]
    /// WebKit's code for a page that was interrupted by a download or another app.
    private static let frameLoadInterrupted = 102
    /// In seconds: how long after a touch a site may open other apps.
    private static let longestStep = 5.0

    let view: WKWebView
    private var lastTouch = Date.distantPast
    /// The current page, and the one that is loading; nil if another app opens instead.
    private var page: URL?
    private var next: URL?
    private let origin: String
    private let partners: [String]
    /// The delegate of the app's web view, for its dialogs. It also answers prompts that call plugins, so prompts of
    /// sites aren't passed on to it.
    private let dialogs: WKUIDelegate?
    private let tell: Listener

    init(origin: String, partners: [String], dialogs: WKUIDelegate?, tell: @escaping Listener) {
        self.origin = origin
        self.partners = partners
        self.dialogs = dialogs
        self.tell = tell
        let configuration = WKWebViewConfiguration()
        configuration.allowsInlineMediaPlayback = true
        configuration.applicationNameForUserAgent = "VelmoraPlus"
        view = WKWebView(frame: .zero, configuration: configuration)
        super.init()
        let script = WKUserScript(source: Self.relay, injectionTime: .atDocumentStart, forMainFrameOnly: true)
        configuration.userContentController.addUserScript(script)
        configuration.userContentController.add(WeakHandler(self), name: "app")
        view.navigationDelegate = self
        view.uiDelegate = self
        view.allowsBackForwardNavigationGestures = true
        view.isHidden = true
        let touches = UITapGestureRecognizer(target: self, action: #selector(noteTouch))
        touches.cancelsTouchesInView = false
        touches.delegate = self
        view.addGestureRecognizer(touches)
    }

    @objc private func noteTouch() {
        lastTouch = Date()
    }

    /// Lets the site receive the same touches.
    func gestureRecognizer(
        _ touches: UIGestureRecognizer,
        shouldRecognizeSimultaneouslyWith other: UIGestureRecognizer
    ) -> Bool {
        return true
    }

    /// Ignores messages from other origins, such as a site that the user has gone on to.
    func userContentController(_ controller: WKUserContentController, didReceive message: WKScriptMessage) {
        let sender = message.frameInfo
        guard name(of: sender.securityOrigin) == origin, sender.isMainFrame, let record = message.body as? String
        else { return }
        tell("message", ["record": record])
    }

    /// Returns the origin as browsers write it.
    private func name(of site: WKSecurityOrigin) -> String {
        return "\(site.protocol)://\(site.host)\(site.port == 0 ? "" : ":\(site.port)")"
    }

    func webView(_ view: WKWebView, didFinish navigation: WKNavigation!) {
        page = next ?? page
        tell("load", [:])
    }

    func webView(_ view: WKWebView, didFailProvisionalNavigation navigation: WKNavigation!, withError error: Error) {
        let failure = error as NSError
        // The page was replaced by another one before it was loaded.
        if failure.code == NSURLErrorCancelled { return }
        // The page is still there, below a download or another app. A file that the view can't show opens in the
        // browser.
        let isInterrupted = failure.domain == "WebKitErrorDomain" && failure.code == Self.frameLoadInterrupted
        if isInterrupted, let file = next { UIApplication.shared.open(file) }
        if !isInterrupted || view.backForwardList.currentItem == nil { tell("error", [:]) }
    }

    func webView(
        _ view: WKWebView,
        decidePolicyFor action: WKNavigationAction,
        decisionHandler: @escaping (WKNavigationActionPolicy) -> Void
    ) {
        let isOutside = action.request.url.map { !Self.shown.contains($0.scheme ?? "") } ?? false
        // Navigations inside frames don't change the page.
        if action.targetFrame?.isMainFrame == true { next = isOutside ? nil : action.request.url }
        guard isOutside, let address = action.request.url else {
            decisionHandler(.allow)
            return
        }
        // Many buttons open links with a script, so a recent touch is enough.
        let isAsked = action.navigationType == .linkActivated || -lastTouch.timeIntervalSinceNow < Self.longestStep
        if isAsked { UIApplication.shared.open(address) }
        decisionHandler(.cancel)
    }

    /// The phone may end the process of a site to free memory, which would leave a white page.
    func webViewWebContentProcessDidTerminate(_ view: WKWebView) {
        if let page = page { view.load(URLRequest(url: page)) }
    }

    /// Only the partner's own pages may ask for the camera and the microphone, and the user decides.
    func webView(
        _ view: WKWebView,
        requestMediaCapturePermissionFor site: WKSecurityOrigin,
        initiatedByFrame frame: WKFrameInfo,
        type: WKMediaCaptureType,
        decisionHandler: @escaping (WKPermissionDecision) -> Void
    ) {
        decisionHandler(partners.contains(name(of: site)) ? .prompt : .deny)
    }

    func webView(
        _ view: WKWebView,
        runJavaScriptAlertPanelWithMessage message: String,
        initiatedByFrame frame: WKFrameInfo,
        completionHandler: @escaping () -> Void
    ) {
        dialogs?.webView?(
            view,
            runJavaScriptAlertPanelWithMessage: message,
            initiatedByFrame: frame,
            completionHandler: completionHandler
        )
    }

    func webView(
        _ view: WKWebView,
        runJavaScriptConfirmPanelWithMessage message: String,
        initiatedByFrame frame: WKFrameInfo,
        completionHandler: @escaping (Bool) -> Void
    ) {
        dialogs?.webView?(
            view,
            runJavaScriptConfirmPanelWithMessage: message,
            initiatedByFrame: frame,
            completionHandler: completionHandler
        )
    }

    func webView(
        _ view: WKWebView,
        createWebViewWith configuration: WKWebViewConfiguration,
        for action: WKNavigationAction,
        windowFeatures: WKWindowFeatures
    ) -> WKWebView? {
        return dialogs?.webView?(view, createWebViewWith: configuration, for: action, windowFeatures: windowFeatures)
    }
}

/// Without a weak reference, the view and the site would keep each other in memory.
private class WeakHandler: NSObject, WKScriptMessageHandler {
    private weak var handler: WKScriptMessageHandler?

    init(_ handler: WKScriptMessageHandler) {
        self.handler = handler
    }

    func userContentController(_ controller: WKUserContentController, didReceive message: WKScriptMessage) {
        handler?.userContentController(controller, didReceive: message)
    }
}
