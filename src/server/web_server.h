#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

namespace server {

class RouteContext;

// A request of the plain web, for the services that the game asks over HTTP.
struct WebRequest {
    std::string Method;
    std::string Path;   // decoded, without the parameters
    std::string Place;  // the server as the client called it: "127.0.0.1:8080"
    std::map<std::string, std::string> Parameters;
    std::map<std::string, std::string> Headers;  // names in lower case
    std::string Body;

    // Empty when it is missing.
    std::string Parameter(const std::string& name) const;
};

struct WebAnswer {
    int Status = 200;
    std::string Body = {};
    std::string Type = "application/json";
};

// Serves all paths that begin like this; of several the longest counts. Like Serve, one of these below handlers/ is all
// it takes. What the page changes is saved before the answer goes out.
//
//     const ServePage history("GET", "/history/", [](RouteContext& context, const WebRequest& request) { … });
class ServePage {
public:
    using Page = std::function<WebAnswer(RouteContext&, const WebRequest&)>;
    ServePage(std::string method, std::string path, Page page);
    // Null when there is none.
    static const Page* Find(const std::string& method, const std::string& path);
};

// Takes web requests on threads of its own: plain ones from this machine only, or with TLS from anywhere.
class WebServer {
public:
    struct Tls {
        std::string Address;
        std::string KeyFile;
        std::string CertificateFile;
    };

    // `answer` is called on those threads. Port 0 takes a free one.
    WebServer(int port, std::function<WebAnswer(const WebRequest&)> answer, const std::optional<Tls>& tls = {});
    // When this returns, no answer is under way any more.
    ~WebServer();

    int Port() const;

private:
    class Implementation;
    std::unique_ptr<Implementation> implementation_;
};

}  // namespace server
