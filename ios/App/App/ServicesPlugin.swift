import Capacitor

/// Sends the app's requests to the services, and returns the responses unchanged.
@objc(ServicesPlugin)
class ServicesPlugin: CAPPlugin, CAPBridgedPlugin {
    let identifier = "ServicesPlugin"
    let jsName = "Services"
    let pluginMethods: [CAPPluginMethod] = [CAPPluginMethod(name: "ask", returnType: CAPPluginReturnPromise)]

    /// In seconds. The app gives up earlier and ignores the result.
    private static let longestSilence = 600.0

    @objc func ask(_ call: CAPPluginCall) {
        guard let address = URL(string: call.getString("url") ?? "") else {
            call.reject("no address")
            return
        }
        var request = URLRequest(
            url: address,
            cachePolicy: .reloadIgnoringLocalCacheData,
            timeoutInterval: Self.longestSilence
        )
        request.httpMethod = call.getString("method")
        request.allHTTPHeaderFields = call.getObject("headers") as? [String: String]
        request.httpBody = call.getString("body").flatMap { Data(base64Encoded: $0) }
        let isFile = call.getString("answerFile") != nil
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
                // A data address that contains the whole file. iPhones have enough memory for it.
                "body": isFile ? "data:;base64,\(body.base64EncodedString())" : String(decoding: body, as: UTF8.self)
            ])
        }
        if let name = call.getString("bodyFile") {
            guard let file = transfer(name) else {
                call.reject("no file")
                return
            }
            URLSession.shared.uploadTask(with: request, fromFile: file, completionHandler: end).resume()
        } else {
            URLSession.shared.dataTask(with: request, completionHandler: end).resume()
        }
    }

    /// Only allows files in the folder for large bodies, so that no other file of the app can be sent.
    private func transfer(_ address: String) -> URL? {
        return URL(string: address).flatMap { $0.pathComponents.dropLast().last == "transfers" ? $0 : nil }
    }
}
