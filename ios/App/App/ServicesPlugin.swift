import Capacitor

/// Asks services in the app's place, and hands over what they answer.
@objc(ServicesPlugin)
class ServicesPlugin: CAPPlugin, CAPBridgedPlugin {
    let identifier = "ServicesPlugin"
    let jsName = "Services"
    let pluginMethods: [CAPPluginMethod] = [CAPPluginMethod(name: "ask", returnType: CAPPluginReturnPromise)]

    /// Seconds. The app gives up sooner; then nobody waits for the call any more.
    private static let longestSilence = 600.0

    /// What is too large to cross over to the web view as one text.
    private let transfers = FileManager.default.urls(for: .cachesDirectory, in: .userDomainMask)[0]
        .appendingPathComponent("transfers")

    override func load() {
        // The app may have ended on the way.
        try? FileManager.default.removeItem(at: transfers)
    }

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
        let answerFile = call.getString("answerFile").map(transfer)
        let end = { (data: Data?, response: URLResponse?, error: Error?) in
            guard let answer = response as? HTTPURLResponse else {
                call.reject(error?.localizedDescription ?? "no answer")
                return
            }
            let body = data ?? Data()
            do {
                call.resolve([
                    "status": answer.statusCode,
                    "type": answer.value(forHTTPHeaderField: "Content-Type") ?? "",
                    "date": answer.value(forHTTPHeaderField: "Date") ?? "",
                    "body": try answerFile.map { try self.keep(body, in: $0) } ?? String(decoding: body, as: UTF8.self)
                ])
            } catch {
                call.reject(error.localizedDescription)
            }
        }
        if let file = call.getString("bodyFile").map(transfer) {
            URLSession.shared.uploadTask(with: request, fromFile: file, completionHandler: end).resume()
        } else {
            URLSession.shared.dataTask(with: request, completionHandler: end).resume()
        }
    }

    private func keep(_ content: Data, in file: URL) throws -> String {
        try FileManager.default.createDirectory(at: transfers, withIntermediateDirectories: true)
        try content.write(to: file)
        return file.absoluteString
    }

    /// Of a path only the name counts, so that no other file of the app can be reached.
    private func transfer(_ file: String) -> URL {
        return transfers.appendingPathComponent(URL(fileURLWithPath: file).lastPathComponent)
    }
}
