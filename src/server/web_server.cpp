/*
 * Turns the library's requests into WebRequests and passes them to one answer function, whose
 * WebAnswer becomes the response. Odd methods and multipart bodies are turned away before routing;
 * the other bodies are read piece by piece up to a bound. The server binds its port in the
 * constructor and listens on a thread of its own until it is destroyed. Apart from that, ServePage
 * keeps a list of pages for the whole program, in which Find looks up the best match for a path.
 */
#include "server/web_server.h"

#include <httplib.h>

#include <algorithm>
#include <cctype>
#include <stdexcept>
#include <thread>
#include <utility>
#include <vector>

#include "engine/core/faults.h"
#include "server/bounds.h"
#include "server/web_listener.h"

namespace server {
namespace {

struct KnownPage {
    std::string Method;
    std::string Path;
    ServePage::Page Page;
};

// A static inside the function exists from the first call on, so ServePage objects in other source
// files can register before main, in whatever order they are made.
std::vector<KnownPage>& Pages() {
    static std::vector<KnownPage> pages;
    return pages;
}

WebRequest Translate(const httplib::Request& request, std::string body) {
    httplib::Params parameters = request.params;
    // Only the beginning is compared, as a charset may follow. The fields of a form join the
    // parameters of the address.
    if (request.get_header_value("Content-Type").starts_with("application/x-www-form-urlencoded")) {
        httplib::detail::parse_query_text(body, parameters);
    }
    WebRequest translated{request.method, request.path, request.get_header_value("Host"), {}, {}, std::move(body)};
    // Of parameters with the same name the first is kept, and those from the address come before
    // the form's: "?id=1" with the body "id=2" gives "1".
    translated.Parameters.insert(parameters.begin(), parameters.end());
    for (const auto& [name, value] : request.headers) {
        std::string lower = name;
        // A negative char would be undefined for tolower, hence the unsigned one.
        std::ranges::transform(lower, lower.begin(), [](unsigned char c) { return std::tolower(c); });
        translated.Headers.emplace(std::move(lower), value);
    }
    return translated;
}

// The library would read the bodies of these by itself, however long they turn out to be.
httplib::Server::HandlerResponse TurnAwayOddRequests(const httplib::Request& request, httplib::Response& response) {
    // DELETE gets 405, and a POST with multipart data 415. Handled ends the request here, so no
    // body is read for it.
    const bool isKnown = request.method == "GET" || request.method == "POST" || request.method == "PUT";
    if (isKnown && !request.is_multipart_form_data()) return httplib::Server::HandlerResponse::Unhandled;
    response.status = isKnown ? 415 : 405;
    return httplib::Server::HandlerResponse::Handled;
}

}  // namespace

std::string WebRequest::Parameter(const std::string& name) const {
    const auto found = Parameters.find(name);
    return found == Parameters.end() ? std::string() : found->second;
}

// The object itself holds nothing. What it registers stays for the rest of the program.
ServePage::ServePage(std::string method, std::string path, Page page) {
    Pages().push_back({std::move(method), std::move(path), std::move(page)});
}

// For "/history/old/3", a page at "/history/old/" wins over one at "/history/". Of two equal paths
// the one registered first counts. The pointer leads into the list, so it is good only until
// another page is registered.
const ServePage::Page* ServePage::Find(const std::string& method, const std::string& path) {
    const KnownPage* best = nullptr;
    for (const KnownPage& page : Pages()) {
        const bool serves = page.Method == method && path.starts_with(page.Path);
        if (serves && (!best || page.Path.size() > best->Path.size())) best = &page;
    }
    return best ? &best->Page : nullptr;
}

class WebServer::Implementation {
public:
    Implementation(int port, std::function<WebAnswer(const WebRequest&)> answer, const std::optional<Tls>& tls)
        : server_(std::make_unique<WebListener>(tls)) {
        // Every connection has its own thread, so `answer` can be called several times at once.
        const auto handle = [answer = std::move(answer)](const WebRequest& request, httplib::Response& response) {
            const WebAnswer result = answer(request);
            response.status = result.Status;
            response.set_content(result.Body, result.Type);
        };
        // A body that is packed or comes in chunks doesn't tell its length beforehand.
        const auto readAndHandle = [handle](const httplib::Request& request, httplib::Response& response,
                                            const httplib::ContentReader& read) {
            std::string body;
            // Returning false stops the reading, so the body outgrows the bound by one piece at
            // most.
            const bool isWhole = read([&](const char* bytes, std::size_t size) {
                return body.append(bytes, size).size() <= Bounds::LongestWebBody;
            });
            if (isWhole) return handle(Translate(request, std::move(body)), response);
            // A body that broke off for another reason is within the bound, and keeps the status
            // that the library gives it.
            if (body.size() > Bounds::LongestWebBody) response.status = 413;
        };
        server_->Get(".*", [handle](const httplib::Request& request, httplib::Response& response) {
            // A GET is handed on with an empty body, whatever came with it.
            handle(Translate(request, ""), response);
        });
        server_->Post(".*", readAndHandle);
        server_->Put(".*", readAndHandle);
        server_->set_pre_routing_handler(TurnAwayOddRequests);
        // Refuses by the announced length, before the body is read. The count above covers those
        // that announce none.
        server_->set_payload_max_length(Bounds::LongestWebBody);
        // Ten seconds for each wait, not for the whole request. BoundedStream relies on this
        // time-out too.
        server_->set_read_timeout(10);
        server_->set_tcp_nodelay(true);
        // By itself the library shares a port that another server has, and each gets some of the requests.
        server_->set_socket_options([](int socket) {
            const int yes = 1;
            ::setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        });
        const std::string address = tls ? tls->Address : "127.0.0.1";
        // The library picks a port for 0 and returns it. For a given port it only tells whether
        // binding worked, which is turned into the port or -1 here.
        port_ = port == 0 ? server_->bind_to_any_port(address) : server_->bind_to_port(address, port) ? port : -1;
        if (port_ < 0)
            throw std::runtime_error("The port for web requests, " + std::to_string(port) + ", can't be used");
        // The port is bound before the thread starts, so a port that is taken throws in the
        // caller's thread.
        thread_ = std::thread(engine::Guarded("the web server", [this] { server_->listen_after_bind(); }));
        // Stopping only works once it runs.
        while (!server_->is_running()) std::this_thread::yield();
    }
    ~Implementation() {
        server_->stop();
        // The listening thread must be gone before server_ is destroyed, since both change the
        // list of guests. The destructor of server_ then waits for the connections that are left.
        thread_.join();
    }
    int Port() const { return port_; }

private:
    std::unique_ptr<WebListener> server_;
    int port_;
    std::thread thread_;
};

WebServer::WebServer(int port, std::function<WebAnswer(const WebRequest&)> answer, const std::optional<Tls>& tls)
    : implementation_(std::make_unique<Implementation>(port, std::move(answer), tls)) {}
WebServer::~WebServer() = default;
int WebServer::Port() const {
    return implementation_->Port();
}

}  // namespace server
