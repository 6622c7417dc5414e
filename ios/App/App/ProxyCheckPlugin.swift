import Capacitor

/// Whether the phone sends its traffic through a proxy, where others may read along.
@objc(ProxyCheckPlugin)
class ProxyCheckPlugin: CAPPlugin, CAPBridgedPlugin {
    let identifier = "ProxyCheckPlugin"
    let jsName = "ProxyCheck"
    let pluginMethods: [CAPPluginMethod] = [CAPPluginMethod(name: "isProxySet", returnType: CAPPluginReturnPromise)]

    @objc func isProxySet(_ call: CAPPluginCall) {
        let settings = CFNetworkCopySystemProxySettings()?.takeRetainedValue() as? [String: Any]
        call.resolve(["isSet": settings?["HTTPProxy"] != nil])
    }
}
