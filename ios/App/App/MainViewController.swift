import Capacitor

class MainViewController: CAPBridgeViewController {
    override func capacitorDidLoad() {
        bridge?.registerPluginInstance(PartnerAppsPlugin())
        bridge?.registerPluginInstance(PartnerSitePlugin())
        bridge?.registerPluginInstance(ProxyCheckPlugin())
        bridge?.registerPluginInstance(ServicesPlugin())
        // A swipe from the edge goes back.
        webView?.allowsBackForwardNavigationGestures = true
        webView?.scrollView.bounces = false
    }
}
