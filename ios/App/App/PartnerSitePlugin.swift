import Capacitor
import WebKit

/// Sites of others, each in a web view of its own above the app, from which no plugin can be reached.
@objc(PartnerSitePlugin)
class PartnerSitePlugin: CAPPlugin, CAPBridgedPlugin {
    let identifier = "PartnerSitePlugin"
    let jsName = "PartnerSite"
    let pluginMethods = [
        CAPPluginMethod(name: "open", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "show", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "close", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "closeAll", returnType: CAPPluginReturnPromise)
    ]

    private var sites: [Int: PartnerSite] = [:]

    @objc func open(_ call: CAPPluginCall) {
        guard let id = call.getInt("id"), let address = URL(string: call.getString("address") ?? "") else {
            call.reject("no address")
            return
        }
        DispatchQueue.main.async {
            self.sites.removeValue(forKey: id)?.view.removeFromSuperview()
            let site = PartnerSite(origin: address) { [weak self] event, data in
                self?.notifyListeners(event, data: data.merging(["id": id]) { $1 })
            }
            // Asks for the camera and shows the site's dialogs as the app's own view does.
            site.view.uiDelegate = self.bridge?.webView?.uiDelegate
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

private class PartnerSite: NSObject, WKNavigationDelegate, WKScriptMessageHandler {
    typealias Listener = (_ event: String, _ data: [String: Any]) -> Void

    /// Sites post to the page around them; here they are that page themselves.
    private static let relay = """
    addEventListener('message', ({ source, data }) =>
        source === window && webkit.messageHandlers.app.postMessage(JSON.stringify(data)))
    """

    let view: WKWebView
    private let origin: URL
    private let tell: Listener

    init(origin: URL, tell: @escaping Listener) {
        self.origin = origin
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
        view.allowsBackForwardNavigationGestures = true
        view.isHidden = true
    }

    /// A site that the user has gone on to has no say in the app.
    func userContentController(_ controller: WKUserContentController, didReceive message: WKScriptMessage) {
        let sender = message.frameInfo.securityOrigin
        let isOpened = sender.protocol == origin.scheme && sender.host == origin.host
            && sender.port == origin.port ?? 0
        guard isOpened, message.frameInfo.isMainFrame, let record = message.body as? String else { return }
        tell("message", ["record": record])
    }

    func webView(_ view: WKWebView, didFinish navigation: WKNavigation!) {
        tell("load", [:])
    }

    func webView(_ view: WKWebView, didFailProvisionalNavigation navigation: WKNavigation!, withError error: Error) {
        // A page that gave way to another one hasn't failed.
        if (error as NSError).code != NSURLErrorCancelled { tell("error", [:]) }
    }

    func webView(
        _ view: WKWebView,
        decidePolicyFor action: WKNavigationAction,
        decisionHandler: @escaping (WKNavigationActionPolicy) -> Void
    ) {
        guard let address = action.request.url, !["http", "https", "about", "blob"].contains(address.scheme) else {
            decisionHandler(.allow)
            return
        }
        // Phone numbers, payment apps …
        if action.navigationType == .linkActivated { UIApplication.shared.open(address) }
        decisionHandler(.cancel)
    }
}

/// The view keeps its handlers, and the site keeps the view.
private class WeakHandler: NSObject, WKScriptMessageHandler {
    private weak var handler: WKScriptMessageHandler?

    init(_ handler: WKScriptMessageHandler) {
        self.handler = handler
    }

    func userContentController(_ controller: WKUserContentController, didReceive message: WKScriptMessage) {
        handler?.userContentController(controller, didReceive: message)
    }
}
