#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/task.h"

namespace engine {

struct HttpRequest {
    std::string url;  // http or https
    std::string method = "GET";
    std::string body = {};
    std::vector<std::string> headers = {};  // "Name: value"
    double timeout = 0;                     // seconds for the whole exchange; 0: no limit
    std::size_t sizeLimit = std::size_t{64} << 20;
    std::string saveTo = {};  // a file that takes the body instead of HttpResponse::body, only if all went well
    // The server's own certificate. It is known by that alone then, whatever it is called and whoever else is trusted.
    std::string certificateFile = {};
};

struct HttpResponse {
    bool connected = false;  // whether a whole answer arrived, whatever its status
    int status = 0;          // of the HTTP answer; 0 when none came
    std::string body;        // also of an answer that reports an error
    std::string error;       // why it failed, for the log; empty after success

    // The three outcomes: a connection that failed, an answer that says no, and success.
    bool ConnectionFailed() const { return !connected; }
    bool Succeeded() const { return connected && status >= 200 && status < 300; }
};

// Web requests, carried out on a thread of its own. Answers arrive on the main thread, never within the call.
class Http {
public:
    Http();
    ~Http();  // requests under way end as failed connections

    // A failure is a response like any other; the task only ends otherwise when the token is cancelled, which also ends
    // the transfer.
    Task<HttpResponse> Send(HttpRequest request, CancellationToken token = {});

    Task<HttpResponse> Get(std::string url, double timeout = 0, CancellationToken token = {});
    Task<HttpResponse> Download(std::string url, std::string file, double timeout = 0, CancellationToken token = {});
    Task<HttpResponse> PostJson(std::string url, std::string json, double timeout = 0, CancellationToken token = {});
    Task<HttpResponse> PutJson(std::string url, std::string json, double timeout = 0, CancellationToken token = {});

private:
    class Worker;
    std::shared_ptr<Worker> worker_;  // made with the first request
};

}  // namespace engine
