/*
 * Checks the connection time-out over a slow network. SlowLine is a small relay on its own thread
 * that holds back each piece of data for a fixed time, and Attempt connects a client through it to
 * the local server and notes how that ended.
 */
#include <gtest/gtest.h>

#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/steady_timer.hpp>
#include <asio/write.hpp>
#include <chrono>
#include <memory>
#include <string>
#include <thread>

#include "server/local_session.h"

namespace {

using asio::ip::tcp;

// Leads to a port of this machine. Whatever passes takes its time, in both directions.
class SlowLine {
public:
    SlowLine(int port, std::chrono::milliseconds oneWay)
        : target_(asio::ip::address_v4::loopback(), static_cast<std::uint16_t>(port)), oneWay_(oneWay) {
        // Accepts a single connection, then relays both directions until each side closes.
        acceptor_.async_accept([this](std::error_code, tcp::socket client) {
            client_ = std::move(client);
            server_.connect(target_);
            Pass(client_, server_);
            Pass(server_, client_);
        });
        thread_ = std::thread([this] { io_.run(); });  // which ends when there is nothing to wait for
    }
    ~SlowLine() {
        // Without the stop, joining would wait for pending timers, which may run for an hour.
        io_.stop();
        thread_.join();
    }

    int Port() const { return acceptor_.local_endpoint().port(); }

private:
    // Reads the next piece at once while earlier ones are still waiting, so the line delays data
    // without narrowing its flow. The handlers own the piece and the timer and keep them alive
    // until the write is done.
    void Pass(tcp::socket& from, tcp::socket& to) {
        const auto piece = std::make_shared<std::string>(16384, '\0');
        from.async_read_some(asio::buffer(*piece), [=, this, &from, &to](std::error_code ended, std::size_t size) {
            if (ended) return;
            const auto way = std::make_shared<asio::steady_timer>(io_, oneWay_);
            way->async_wait([way, piece, size, &to](std::error_code) {
                std::error_code closed;
                asio::write(to, asio::buffer(piece->data(), size), closed);
            });
            Pass(from, to);
        });
    }

    const tcp::endpoint target_;
    const std::chrono::milliseconds oneWay_;
    asio::io_context io_;
    // Port 0 lets the system pick a free port, which Port then reports.
    tcp::acceptor acceptor_{io_, tcp::endpoint(asio::ip::address_v4::loopback(), 0)};
    tcp::socket client_{io_}, server_{io_};
    std::thread thread_;
};

// One attempt to connect, with a time-out of two seconds.
struct Attempt {
    Attempt(testing::LocalSession& local, std::chrono::milliseconds oneWay) : Line(local.Server().Port(), oneWay) {
        auto builder = local.Builder();
        builder.Config.Port = Line.Port();
        builder.TavrinConfig.ConnectionTimeout = 2;
        Client = builder.Build();
        session::MetagameClientStatusEventHandler& status = *Client->StatusHandler();
        status.OnConnectedEvent.Subscribe([this](session::IMetagameClient&) { Outcome = "connected"; }).Detach();
        status.OnFailedToConnectEvent
            .Subscribe([this](session::IMetagameClient&, const session::NetworkError& error) { Outcome = error.Error; })
            .Detach();
        Client->Connect();
    }

    // Declared before the client, which needs its port and must be destroyed first.
    SlowLine Line;
    std::string Outcome;
    std::unique_ptr<session::IMetagameClient> Client;
};

TEST(SlowLine, EachWayMayTakeAsLongAsTheTimeOut) {
    testing::LocalSession local;
    // Keys and greeting each go there and back: longer than the time-out, and together longer than twice that.
    const Attempt slow(local, std::chrono::milliseconds(1100));
    // Nothing gets through within the test, so this attempt must time out. The slow one needs 2.2
    // seconds for each round trip and still connects, although the time-out is 2.
    const Attempt silent(local, std::chrono::hours(1));
    ASSERT_TRUE(local.Until([&] { return !slow.Outcome.empty() && !silent.Outcome.empty(); }));
    EXPECT_EQ(slow.Outcome, "connected");
    EXPECT_EQ(silent.Outcome, "TVR-TIMEOUT");
}

}  // namespace
