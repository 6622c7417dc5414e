import Capacitor

/// Checks whether the phone uses a proxy, which could read the traffic.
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
