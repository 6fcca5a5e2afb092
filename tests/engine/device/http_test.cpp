#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "engine/device/files.h"

namespace engine {
namespace {

using testing::AllOf;
using testing::HasSubstr;
using testing::StartsWith;

// Answers by path: /echo repeats the request, /missing is a 404 with a body, /endless never ends, /silent never
// begins.
class SmallServer {
public:
    SmallServer() {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        ::bind(listener_, reinterpret_cast<sockaddr*>(&address), size);
        ::listen(listener_, 8);
        ::getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
        url_ = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        thread_ = std::thread([this] { Serve(); });
    }
    ~SmallServer() {
        ::shutdown(listener_, SHUT_RDWR);
        thread_.join();
        ::close(listener_);
    }
    std::string Url(const std::string& path) const { return url_ + path; }

private:
    void Serve() {
        std::vector<int> silent;
        for (int client; (client = ::accept(listener_, nullptr, nullptr)) >= 0;) {
            const std::string request = ReadRequest(client);
            if (request.find(" /silent ") != std::string::npos) {
                silent.push_back(client);
                continue;
            }
            if (request.find(" /endless ") != std::string::npos) {
                Write(client, "HTTP/1.1 200 OK\r\n\r\n");
                while (Write(client, std::string(10'000, 'x'))) {
                }
            } else {
                const bool missing = request.find(" /missing ") != std::string::npos;
                const std::string body = missing ? "nothing here" : request;
                Write(client, std::string("HTTP/1.1 ") + (missing ? "404 Not Found" : "200 OK") +
                                  "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body);
            }
            ::close(client);
        }
        for (const int client : silent) ::close(client);
    }

    static std::string ReadRequest(int client) {
        std::string request;
        char buffer[4096];
        while (true) {
            const size_t end = request.find("\r\n\r\n");
            const size_t length = request.find("Content-Length: ");
            if (end != std::string::npos) {
                const size_t body = length == std::string::npos ? 0 : std::stoul(request.substr(length + 16));
                if (request.size() >= end + 4 + body) return request;
            }
            const ssize_t count = ::recv(client, buffer, sizeof buffer, 0);
            if (count <= 0) return request;
            request.append(buffer, static_cast<size_t>(count));
        }
    }

    static bool Write(int client, const std::string& text) {
        return ::send(client, text.data(), text.size(), MSG_NOSIGNAL) == static_cast<ssize_t>(text.size());
    }

    int listener_ = ::socket(AF_INET, SOCK_STREAM, 0);
    std::string url_;
    std::thread thread_;
};

struct HttpTest : testing::Test {
    FrameLoop loop;
    TemporaryDevice device;
    SmallServer server;

    HttpResponse Wait(const Task<HttpResponse>& task) {
        EXPECT_FALSE(task.IsDone());
        for (int i = 0; i < 10'000 && !task.IsDone(); ++i) {
            loop.RunFrame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return task.Result();
    }
};

TEST_F(HttpTest, SendsAndTellsTheOutcomesApart) {
    engine::Http& web = device->Http();
    const HttpResponse put = Wait(web.PutJson(server.Url("/echo"), "{\"a\":1}", 10));
    EXPECT_TRUE(put.Succeeded());
    EXPECT_THAT(put.body, AllOf(StartsWith("PUT /echo "), HasSubstr("Content-Type: application/json\r\n"),
                                HasSubstr("\r\n\r\n{\"a\":1}")));
    EXPECT_THAT(Wait(web.PostJson(server.Url("/echo"), "")).body, StartsWith("POST /echo "));

    const HttpResponse missing = Wait(web.Get(server.Url("/missing")));
    EXPECT_FALSE(missing.Succeeded() || missing.ConnectionFailed());
    EXPECT_EQ(missing.status, 404);
    EXPECT_EQ(missing.body, "nothing here");

    for (const std::string& url :
         {std::string("http://127.0.0.1:1/"), std::string("file:///etc/passwd"), std::string("no address")}) {
        const HttpResponse failed = Wait(web.Get(url));
        EXPECT_TRUE(failed.ConnectionFailed()) << url;
        EXPECT_NE(failed.error, "");
        EXPECT_EQ(failed.body, "");
    }
}

TEST_F(HttpTest, DownloadsOnlyWhatSucceeds) {
    const std::string file = device->Folders().persistent + "/file";
    EXPECT_FALSE(Wait(device->Http().Download(server.Url("/missing"), file)).Succeeded());
    EXPECT_FALSE(FileExists(file));
    EXPECT_TRUE(Wait(device->Http().Download(server.Url("/echo"), file)).Succeeded());
    EXPECT_THAT(ReadFile(file).value_or(""), StartsWith("GET /echo "));
    EXPECT_TRUE(Wait(device->Http().Download(server.Url("/echo"), file + "/in/no/folder")).ConnectionFailed());
}

TEST_F(HttpTest, EndsWhatWouldNeverEnd) {
    engine::Http& web = device->Http();
    EXPECT_TRUE(Wait(web.Send({.url = server.Url("/endless"), .sizeLimit = 100'000})).ConnectionFailed());
    EXPECT_TRUE(Wait(web.Get(server.Url("/silent"), 0.05)).ConnectionFailed());

    CancellationSource source;
    const Task<HttpResponse> cancelled = web.Get(server.Url("/silent"), 0, source.Token());
    source.Cancel();
    EXPECT_TRUE(cancelled.IsCancelled());
    const Task<HttpResponse> left = web.Get(server.Url("/silent"));
    loop.RunFrame();
}

}  // namespace
}  // namespace engine
