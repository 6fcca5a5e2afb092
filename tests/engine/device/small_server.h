/*
 * Gives the tests a real HTTP server without any outside network. The constructor opens the port
 * and starts a thread that accepts one connection after another, reads the request, picks the
 * answer by its path and closes the connection. Tests add pages from their own thread, so the
 * pages are guarded by a mutex. The destructor ends the thread before it closes the port.
 */
#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace engine {

// A web server on a free port of this machine. Answers by path: what was given to Serve(); else what ends in "missing"
// is a 404 with a body, /endless never ends, /silent never begins, and anything else repeats the request.
class SmallServer {
public:
    // Port 0 lets the system choose a free one, which getsockname() then tells. The socket listens
    // before the thread starts, so a client that comes early waits in the queue. The thread starts
    // last because it uses the other members.
    SmallServer() {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        ::bind(listener_, reinterpret_cast<sockaddr*>(&address), size);
        ::listen(listener_, 8);
        ::getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
        url_ = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        thread_ = std::thread([this] { Run(); });
    }
    // The shutdown makes the blocked accept() fail, which ends Run(). Closing comes after the
    // join, so the thread never uses a descriptor that is closed or given to someone else.
    ~SmallServer() {
        ::shutdown(listener_, SHUT_RDWR);
        thread_.join();
        ::close(listener_);
    }
    std::string Url(const std::string& path) const { return url_ + path; }

    // The body for requests whose address begins like this.
    void Serve(const std::string& path, const std::string& body) {
        const std::lock_guard lock(mutex_);
        pages_[path] = body;
    }

private:
    void Run() {
        std::vector<int> silent;
        for (int client; (client = ::accept(listener_, nullptr, nullptr)) >= 0;) {
            const std::string request = ReadRequest(client);
            if (request.find(" /silent ") != std::string::npos) {
                // Kept open and unanswered until the server ends; closing it now would be an
                // answer of sorts. The thread is free for the next client.
                silent.push_back(client);
                continue;
            }
            if (request.find(" /endless ") != std::string::npos) {
                Write(client, "HTTP/1.1 200 OK\r\n\r\n");
                // Goes on until the client hangs up and sending fails. Until then no other client
                // is served.
                while (Write(client, std::string(10'000, 'x'))) {
                }
            } else {
                // The request line reads "GET /missing HTTP/1.1", so this finds paths that end in
                // the word. It comes before the lookup of pages.
                const bool missing = request.find("missing HTTP") != std::string::npos;
                const std::string body = missing ? "nothing here" : Page(request);
                Write(client, std::string("HTTP/1.1 ") + (missing ? "404 Not Found" : "200 OK") +
                                  "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body);
            }
            ::close(client);
        }
        for (const int client : silent) ::close(client);
    }

    std::string Page(const std::string& request) {
        const std::lock_guard lock(mutex_);
        // Matches beginnings, for GET alone. The map is sorted, so of two paths that both fit, the
        // shorter one wins: "/a" comes before "/ab".
        for (const auto& [path, body] : pages_) {
            if (request.starts_with("GET " + path)) return body;
        }
        return request;
    }

    static std::string ReadRequest(int client) {
        std::string request;
        char buffer[4096];
        while (true) {
            const size_t end = request.find("\r\n\r\n");
            const size_t length = request.find("Content-Length: ");
            if (end != std::string::npos) {
                // 16 is the length of "Content-Length: ". With the blank line at 50 and a length
                // of 7 the request is complete at 50 + 4 + 7 = 61 bytes. Without the header there
                // is no body to wait for.
                const size_t body = length == std::string::npos ? 0 : std::stoul(request.substr(length + 16));
                if (request.size() >= end + 4 + body) return request;
            }
            const ssize_t count = ::recv(client, buffer, sizeof buffer, 0);
            // The client has hung up or failed; what has come so far is returned.
            if (count <= 0) return request;
            request.append(buffer, static_cast<size_t>(count));
        }
    }

    static bool Write(int client, const std::string& text) {
        // Without MSG_NOSIGNAL, writing to a client that has gone would raise SIGPIPE and end the
        // whole test program.
        return ::send(client, text.data(), text.size(), MSG_NOSIGNAL) == static_cast<ssize_t>(text.size());
    }

    int listener_ = ::socket(AF_INET, SOCK_STREAM, 0);
    std::string url_;
    std::mutex mutex_;
    std::map<std::string, std::string> pages_;
    std::thread thread_;
};

}  // namespace engine
