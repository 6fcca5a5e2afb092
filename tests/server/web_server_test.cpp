/*
 * Starts a whole GameServer on a temporary folder and talks to its web port, by the game's own
 * clients or, where single bytes and the end of a connection matter, by bare sockets. The sockets
 * block the test's thread, which works because the server answers on another. The page
 * "/test/shout" is registered before any server starts and gives the tests an answer that depends
 * on body, parameter and header, or a failure.
 */
#include "server/web_server.h"

#include <gmock/gmock.h>

#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/read.hpp>
#include <asio/write.hpp>
#include <chrono>
#include <thread>

#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/device/gzip.h"
#include "engine/run_frames.h"
#include "foundation/localization/remote_assets_client.h"
#include "server/bounds.h"
#include "server/game_server.h"

namespace {

using Status = foundation::RemoteAssetsClient::LocalizationStatus;

struct WebServerTest : testing::Test {
    WebServerTest() {
        engine::MakeFolder(folder + "/content/server/strings");
        engine::WriteFile(folder + "/content/server/strings/tr.json", Strings);
        // Only now, as the texts have to be in the folder when the server starts; hence the
        // optional.
        game.emplace(server::ServerOptions{.ContentFolder = folder + "/content", .DataFolder = folder + "/server"});
    }
    std::string Url() { return "http://127.0.0.1:" + std::to_string(game->WebPort()); }
    template <class T>
    T Wait(const engine::Task<T>& task) {
        // The clients' tasks need the frame loop to turn, so a plain blocking wait would never
        // end.
        return testing::WaitFor(loop, task);
    }

    static constexpr char Strings[] = R"({"qel_i18n_version": "1.4", "btn_play": "Oyna"})";
    engine::FrameLoop loop;
    engine::TemporaryDevice device;
    std::string folder = device->Folders().persistent;
    // Last, so that it is destroyed first, while the device with its folder still exists.
    std::optional<server::GameServer> game;
};

TEST_F(WebServerTest, HandsOutNewerTexts) {
    const foundation::RemoteAssetsClient client(Url(), "game", 1);
    std::string version;
    const auto download = [&](const char* language) {
        return Wait(client.DownloadLocalizationFile(language, folder + "/texts", [&](const auto& info) {
            version = info.metadata.at("qel_i18n_version");
            return true;
        }));
    };
    EXPECT_EQ(download("tr").Status, Status::SameLanguageDownloaded);
    EXPECT_EQ(version, "1.4");
    EXPECT_EQ(engine::ReadFile(folder + "/texts/tr.json"), Strings);
    // The first download left its file in the same folder, and its version equals the server's, so
    // nothing is fetched.
    EXPECT_EQ(download("tr").Status, Status::Latest);
    EXPECT_EQ(download("de").Status, Status::NotFound);
    EXPECT_EQ(download("../settings").Status, Status::NotFound);
}

// An empty body throws, which the client sees as 500. A missing parameter adds nothing, but a
// missing X-Test header throws as well, so each request that is to succeed must send one.
const server::ServePage shout("POST", "/test/shout", [](server::RouteContext&, const server::WebRequest& request) {
    if (request.Body.empty()) throw std::runtime_error("nothing to shout");
    return server::WebAnswer{.Status = 201,
                             .Body = request.Body + request.Parameter("end") + request.Headers.at("x-test")};
});

TEST_F(WebServerTest, PagesAnswerOnTheServersThreadAndMayFail) {
    const auto post = [&](const std::string& path, const std::string& body) {
        return Wait(device->Http().Send(
            {.url = Url() + path, .method = "POST", .body = body, .headers = {"X-Test: yes"}, .timeout = 10}));
    };
    // "%21%20" is decoded to "! ", so the parts are "hey", "! " and "yes".
    EXPECT_EQ(post("/test/shout?end=%21%20", "hey").body, "hey! yes");
    EXPECT_EQ(post("/test/shout", "hey").status, 201);
    EXPECT_EQ(post("/test/shout", "").status, 500);
    EXPECT_EQ(post("/nowhere", "hey").status, 404);
    // 2 << 20 is 2 MiB, more than a body may have.
    EXPECT_EQ(post("/test/shout", std::string(2 << 20, 'x')).status, 413);
}

TEST_F(WebServerTest, BodiesAreBoundedHoweverTheyCome) {
    const std::string endless(2 << 20, 'x');
    const auto post = [&](const std::string& body, const std::string& header) {
        return Wait(device->Http().Send({.url = Url() + "/test/shout",
                                         .method = "POST",
                                         .body = body,
                                         .headers = {"X-Test: !", "Content-Type: text/plain", header},
                                         .timeout = 10}));
    };
    EXPECT_EQ(post(engine::Gzip("hey"), "Content-Encoding: gzip").body, "hey!");
    // Packed, these 2 MiB of one letter are tiny, so the bound must hold for what comes out and
    // not only for what is sent.
    EXPECT_EQ(post(engine::Gzip(endless), "Content-Encoding: gzip").status, 413);
    // In chunks, no length is announced, and the server has to count as it reads.
    EXPECT_EQ(post("hey", "Transfer-Encoding: chunked").body, "hey!");
    // The server may hang up before its refusal is read.
    EXPECT_NE(post(endless, "Transfer-Encoding: chunked").status, 201);
}

TEST_F(WebServerTest, WhoeverIsRefusedInTheMiddleOfABodyIsNotReset) {
    asio::io_context io;
    asio::ip::tcp::socket socket(io);
    socket.connect({asio::ip::address_v4::loopback(), static_cast<std::uint16_t>(game->WebPort())});
    const std::string half(2 << 20, 'x');
    std::error_code fault, end;
    // Announces 4 MiB but sends just half, so the refusal comes while the server still expects
    // more.
    asio::write(socket, asio::buffer("POST /test/shout HTTP/1.1\r\nContent-Length: 4194304\r\n\r\n" + half), fault);
    std::string answer;
    // Reads until the server ends its side. That end is reported as an error, so `end` isn't
    // checked.
    asio::read(socket, asio::dynamic_buffer(answer), end);
    EXPECT_THAT(answer, testing::StartsWith("HTTP/1.1 413"));
    // The client goes on with its second half as if nothing had happened. After a reset this write
    // would fail, and a client still busy sending might never see the answer.
    if (!fault) asio::write(socket, asio::buffer(half), fault);
    EXPECT_FALSE(fault) << fault.message();
}

TEST_F(WebServerTest, SilentConnectionsKeepNobodyOutAndHeadersAreBounded) {
    asio::io_context io;
    const auto connect = [&] {
        asio::ip::tcp::socket socket(io);
        socket.connect({asio::ip::address_v4::loopback(), static_cast<std::uint16_t>(game->WebPort())});
        return socket;
    };
    const auto ask = [&](const std::string& headers) {
        asio::ip::tcp::socket socket = connect();
        std::error_code end;
        // An error is no failure here: the server may refuse long headers before it has read them
        // all.
        asio::write(socket, asio::buffer("GET /strings/tr HTTP/1.1\r\n" + headers + "\r\n"), end);
        std::string answer;
        asio::read(socket, asio::dynamic_buffer(answer), end);
        return answer;
    };
    std::vector<asio::ip::tcp::socket> silent;
    // Takes every place the server has with connections that never say a word.
    while (silent.size() < server::Bounds::MostWebConnections) {
        silent.push_back(connect());
        // Whom the server doesn't accept in time, the system makes wait for seconds.
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // Answered although all places were taken, and with the whole text despite the two ranges
    // asked for.
    EXPECT_THAT(ask("Range: bytes=0-,0-\r\n"), testing::EndsWith(Strings));
    char byte;
    std::error_code end;
    // The longest silent connection was closed to make room, so the read ends with no bytes. Were
    // it still open, this would wait.
    EXPECT_EQ(silent.front().read_some(asio::buffer(&byte, 1), end), 0u) << "It has made room";

    // Each line has 13 bytes; with the request line before them, the head ends up longer than
    // allowed.
    std::string many;
    while (many.size() < server::Bounds::LongestWebHead) many += "X-Filler: 1\r\n";
    EXPECT_THAT(ask(many), testing::Not(testing::HasSubstr(Strings)));
}

}  // namespace
