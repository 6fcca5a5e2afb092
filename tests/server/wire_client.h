/*
 * Exchanges the game's frames with a server over a blocking socket, one request at a time. Ask
 * turns JSON into the message of the route, and AskWithBytes frames the bytes, sends them and
 * reads on until an answer or an error comes. A connection that ends is no exception but the code
 * "lost", so a test can go on after the server has died.
 */
#pragma once

#include <google/protobuf/message.h>

#include <array>
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/write.hpp>
#include <memory>
#include <nlohmann/json.hpp>
#include <optional>
#include <stdexcept>
#include <string>

#include "protocol/authentication/create_account.pb.h"
#include "protocol/codec.h"
#include "protocol/error.pb.h"
#include "protocol/routes.h"
#include "protocol/routes/authentication.h"
#include "session/transport/frame.h"

namespace testing {

// A client without manners, for a server on this machine without TLS: it sends whatever it is given, and waits.
//
//     client.Ask<routes::PlayerChangeName>({{"name", "Ann"}}).Code
class WireClient {
public:
    struct Reply {
        std::string Code;  // "200", that of the error, or "lost" with the connection
        std::string Body;  // the answer, or the error's text

        template <class T>
        T As() const {
            if (Code != "200") throw std::runtime_error("No answer: " + Code + " " + Body);
            return *protocol::Decode<T>(Body);
        }
    };

    // `address` is its own; this machine has all that begin with 127.
    explicit WireClient(int port, const std::string& address = "127.0.0.1") {
        socket_.open(asio::ip::tcp::v4());
        // Bound before it connects, so that the server sees this address as the caller's. Port 0
        // lets the system choose one.
        socket_.bind({asio::ip::make_address(address), 0});
        socket_.connect({asio::ip::address_v4::loopback(), static_cast<std::uint16_t>(port)});
        socket_.set_option(asio::ip::tcp::no_delay(true));
        // The greeting comes before any request, and its reply is taken off the stream here. If
        // there is none, the first Ask finds out.
        Send(session::WriteFrame({.Kind = session::FrameKind::Hello, .Body = "{}"}));
        Receive();
    }

    // Makes an account, and returns what logs in to it again.
    nlohmann::json SignUp() {
        const auto account = Ask<routes::CreateAccount>().As<protos::CreateAccountResponse>();
        // Named like the fields of the login's arguments, so it can be handed to
        // Ask<routes::Authenticate> as it is.
        return {{"id", account.id()}, {"security_token", account.security_token()}};
    }

    // Finds the message type by the route's descriptor, so that a route known only at run time can
    // be asked. The route must exist.
    static std::unique_ptr<google::protobuf::Message> NewArgs(std::string_view route) {
        auto* factory = google::protobuf::MessageFactory::generated_factory();
        return std::unique_ptr<google::protobuf::Message>(
            factory->GetPrototype(protocol::FindRoute(route)->Args)->New());
    }
    template <class Route>
    Reply Ask(const nlohmann::json& args = nlohmann::json::object()) {
        return Ask(Route::Route, args);
    }
    Reply Ask(std::string_view route, const nlohmann::json& args) {
        const auto message = NewArgs(route);
        const std::string problem = protocol::DecodeInto(*message, args.dump(), protocol::Format::Json);
        // Arguments that don't fit the route are a mistake of the test, so they throw and nothing
        // is sent.
        if (!problem.empty()) throw std::invalid_argument(problem);
        return AskWithBytes(route, protocol::Encode(*message));
    }
    // Sends the body unchecked, so it may also be one that no message would give.
    Reply AskWithBytes(std::string_view route, std::string body) {
        // Shared by all clients, so no two requests carry the same number. It has no lock: ask
        // from one thread.
        static std::uint64_t tickets = 0;
        Send(session::WriteFrame({session::FrameKind::Request, 1, ++tickets, std::string(route), std::move(body)}));
        while (std::optional<session::Frame> frame = Receive()) {
            if (frame->Kind == session::FrameKind::Answer) return {"200", std::move(frame->Body)};
            // Other frames may come in between and are passed over.
            if (frame->Kind != session::FrameKind::Error) continue;
            const auto error = protocol::Decode<protos::Error>(frame->Body);
            return error ? Reply{error->code(), error->msg()} : Reply{"unreadable", ""};
        }
        return {"lost", ""};
    }

    void Send(const std::string& bytes) {
        std::error_code lost;
        // A failed write is left to the Receive that follows, which reports the lost connection.
        asio::write(socket_, asio::buffer(bytes), lost);
    }
    // Nothing when the connection has ended.
    std::optional<session::Frame> Receive() {
        while (true) {
            // First what has already arrived: one read may bring several frames, or only a part of
            // one, which the reader keeps until the rest is there.
            if (std::optional<session::Frame> frame = reader_.Next()) return frame;
            std::array<char, 16384> bytes;
            std::error_code lost;
            const std::size_t size = socket_.read_some(asio::buffer(bytes), lost);
            if (lost) return std::nullopt;
            reader_.Add({bytes.data(), size});
        }
    }

private:
    // Before the socket, which needs it from its making to its end.
    asio::io_context io_;
    asio::ip::tcp::socket socket_{io_};
    session::FrameReader reader_;
};

}  // namespace testing
