import Capacitor

/// Asks services in the app's place, and hands over what they answer.
@objc(ServicesPlugin)
class ServicesPlugin: CAPPlugin, CAPBridgedPlugin {
    let identifier = "ServicesPlugin"
    let jsName = "Services"
    let pluginMethods: [CAPPluginMethod] = [CAPPluginMethod(name: "ask", returnType: CAPPluginReturnPromise)]

    @objc func ask(_ call: CAPPluginCall) {
        guard let address = URL(string: call.getString("url") ?? "") else {
            call.reject("no address")
            return
        }
        var request = URLRequest(url: address, cachePolicy: .reloadIgnoringLocalCacheData)
        request.httpMethod = call.getString("method")
        request.allHTTPHeaderFields = call.getObject("headers") as? [String: String]
        request.httpBody = call.getString("body").flatMap { Data(base64Encoded: $0) }
        let isFile = call.getBool("isFile", false)
        let end = { (data: Data?, response: URLResponse?, error: Error?) in
            guard let answer = response as? HTTPURLResponse else {
                call.reject(error?.localizedDescription ?? "no answer")
                return
            }
            let body = data ?? Data()
            call.resolve([
                "status": answer.statusCode,
                "type": answer.value(forHTTPHeaderField: "Content-Type") ?? "",
                "date": answer.value(forHTTPHeaderField: "Date") ?? "",
                "body": isFile ? body.base64EncodedString() : String(decoding: body, as: UTF8.self)
            ])
        }
        if let file = call.getString("file").flatMap({ URL(string: $0) }) {
            URLSession.shared.uploadTask(with: request, fromFile: file, completionHandler: end).resume()
        } else {
            URLSession.shared.dataTask(with: request, completionHandler: end).resume()
        }
    }
}
