/*
 * Opens and keeps the connection to the game server and tells through events_ what becomes of it.
 * The way leads from Open through Try, Connect and Greet to the Welcome in Receive; failures on
 * the way and later losses come together in End. attempt_ is set until the greeting and null
 * afterwards, and a handler whose own attempt is no longer attempt_ gives up. Open, Close,
 * AwaitNews and Send post their work to io_; Open and Close also set state_ at once.
 */
#include "session/transport/server_link.h"

#include <asio/connect.hpp>
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/post.hpp>
#include <asio/ssl/error.hpp>
#include <asio/steady_timer.hpp>
#include <chrono>
#include <optional>
#include <utility>
#include <vector>

#include "engine/core/in_flight.h"
#include "protocol/codec.h"
#include "session/transport/frame_channel.h"
#include "session/transport/tls.h"

namespace session {

using asio::ip::tcp;

// What is only needed until the server has greeted.
struct ServerLink::Attempt {
    explicit Attempt(asio::io_context& io) : Resolver(io), Socket(io), Patience(io) {}

    tcp::resolver Resolver;
    // Moved into the channel by Connect, so Stop() after the greeting closes an empty socket and
    // leaves the connection alone.
    tcp::socket Socket;
    asio::steady_timer Patience;
    std::optional<asio::ssl::context> Tls;

    void Stop() {
        std::error_code ignored;
        Resolver.cancel();
        Socket.close(ignored);
        Patience.cancel();
    }
};

ServerLink::ServerLink(asio::io_context& io, LinkTarget target, Events events)
    : io_(io), target_(std::move(target)), events_(std::move(events)), format_(protocol::Format::Protobuf) {}

ServerLink::~ServerLink() = default;

void ServerLink::Open() {
    state_ = TavrinClientState::Connecting;
    asio::post(io_, [self = shared_from_this(), flight = engine::BeginFlight()] {
        self->opening_ = flight;
        self->Try();
    });
}

void ServerLink::Try() {
    // Close() may have come while this call was still posted or waiting out the pause.
    if (state_ != TavrinClientState::Connecting) return;
    const auto attempt = attempt_ = std::make_shared<Attempt>(io_);
    LimitStep(attempt);
    if (!target_.CertificateFile.empty()) {
        try {
            attempt->Tls = ClientTls(target_.CertificateFile);
        } catch (const std::system_error& error) {
            return End(NetworkEvent::Unreachable, "TVR-TLS", target_.CertificateFile + ": " + error.what());
        }
    }
    attempt->Resolver.async_resolve(
        target_.Host, std::to_string(target_.Port),
        [self = shared_from_this(), attempt](std::error_code error, const tcp::resolver::results_type& found) {
            if (attempt != self->attempt_) return;
            if (error) return self->End(NetworkEvent::Unreachable, "TVR-DNS", error.message());
            std::vector<tcp::endpoint> places;
            for (const auto& entry : found) {
                // Without TLS only loopback addresses are kept; if a name also has an outside
                // address, that one is left out.
                if (attempt->Tls || entry.endpoint().address().is_loopback()) places.push_back(entry.endpoint());
            }
            if (places.empty()) {
                return self->End(NetworkEvent::Unreachable, "TVR-PLAIN", "Other machines are only reached with TLS");
            }
            self->LimitStep(attempt);
            asio::async_connect(attempt->Socket, places, [self, attempt](std::error_code failure, const auto&) {
                if (attempt != self->attempt_) return;
                if (failure) return self->End(NetworkEvent::Unreachable, "TVR-CONNECT", failure.message());
                self->Connect(attempt);
            });
        });
}

// Looking up the name, connecting, agreeing on keys, greeting: each step goes there and back once.
void ServerLink::LimitStep(const std::shared_ptr<Attempt>& attempt) {
    // A new expiry cancels the wait of the step before. With LongestWaySeconds at 5, each of the
    // four steps gets 10 s, 40 s together.
    attempt->Patience.expires_after(std::chrono::seconds(2 * target_.LongestWaySeconds));
    attempt->Patience.async_wait([self = shared_from_this(), attempt](std::error_code cancelled) {
        if (!cancelled && attempt == self->attempt_) {
            self->End(NetworkEvent::Refused, "TVR-TIMEOUT", "The server did not answer in time");
        }
    });
}

void ServerLink::Connect(std::shared_ptr<Attempt> attempt) {
    LimitStep(attempt);
    channel_ = std::make_shared<FrameChannel>(std::move(attempt->Socket), attempt->Tls ? &*attempt->Tls : nullptr);
    // This check belongs to the handshake and has to be arranged before it; a pinned key can only
    // be compared afterwards, in Greet.
    if (attempt->Tls && !target_.CheckKeyPin) CheckCertificateOf(channel_->Tls(), target_.Host);
    channel_->Handshake(asio::ssl::stream_base::client, [self = shared_from_this(), attempt](std::error_code error) {
        if (attempt != self->attempt_) return;
        // Only what TLS itself has against the server; the line may also have broken meanwhile.
        const bool isTls = error.category() == asio::error::get_ssl_category();
        if (error) return self->End(NetworkEvent::Refused, isTls ? "TVR-TLS" : "TVR-LOST", error.message());
        self->Greet(attempt);
    });
}

void ServerLink::Greet(std::shared_ptr<Attempt> attempt) {
    // Comes before Hello, so that the handshake options don't go to a server with another key.
    if (attempt->Tls && target_.CheckKeyPin && !ServerKeyIsPinned(channel_->Tls(), target_.CertificateFile)) {
        return End(NetworkEvent::Refused, "TVR-PIN", "The server's key is not the expected one");
    }
    LimitStep(attempt);
    channel_->Send({.Kind = FrameKind::Hello, .Body = target_.Handshake});
    // These handlers hold the link while the link holds the channel. Drop() breaks the circle, as
    // closing a channel clears its handlers.
    channel_->Read([self = shared_from_this()](Frame frame) { self->Receive(std::move(frame)); },
                   [self = shared_from_this(), isPlain = !attempt->Tls](const std::string& reason) {
                       // No attempt_ means the greeting is past: this is a loss, after which End
                       // may try again. A refusal is final.
                       if (!self->attempt_) return self->End(NetworkEvent::Lost, "TVR-LOST", reason);
                       // So does a server answer that wants TLS.
                       self->End(NetworkEvent::Refused, isPlain ? "TVR-PLAIN" : "TVR-LOST", reason);
                   });
}

void ServerLink::Receive(Frame frame) {
    const bool greeting = frame.Kind == FrameKind::Welcome;
    // Welcome is due exactly while attempt_ is set. An Answer before it is caught as false !=
    // true, a second Welcome as true != false.
    if (greeting != (attempt_ != nullptr) || frame.Kind < FrameKind::Welcome || frame.Kind == FrameKind::Request) {
        const NetworkError error{"TVR-PROTOCOL", "The server sent a message that makes no sense here"};
        if (!attempt_) events_.Changed(NetworkEvent::Broken, error);
        return End(attempt_ ? NetworkEvent::Refused : NetworkEvent::Lost, error.Error, error.Description);
    }
    if (greeting) {
        std::exchange(attempt_, nullptr)->Stop();
        format_ = frame.Route == "json" ? protocol::Format::Json : protocol::Format::Protobuf;
        // Unless the game has called it off in the meantime.
        auto connecting = TavrinClientState::Connecting;
        // One atomic step: Close() may set Disconnecting at this very moment, and a separate check
        // and store could overwrite it.
        if (state_.compare_exchange_strong(connecting, TavrinClientState::Connected)) {
            events_.Changed(NetworkEvent::Connected, {});
        }
        opening_.reset();
        return;
    }
    if (frame.Kind == FrameKind::Kick) return End(NetworkEvent::Kicked, std::move(frame.Route), {});
    events_.Arrived(std::move(frame));
}

void ServerLink::Drop() {
    if (attempt_) std::exchange(attempt_, nullptr)->Stop();
    if (channel_) std::exchange(channel_, nullptr)->Close();
}

void ServerLink::End(NetworkEvent event, std::string error, std::string description) {
    // Keeps the flight until this method returns, and so until the event has been told.
    const engine::Flight untilTold = std::move(opening_);
    Drop();
    if (state_ == TavrinClientState::Disconnecting) return;  // Close() tells
    // Lost is only reported after a greeting, so a second try that fails ends as Unreachable or
    // Refused and is not repeated.
    const bool again = target_.Reconnect && event == NetworkEvent::Lost;
    // Set before the event is told, so that a listener sees the new state and one set by its own
    // Open() or Close() is not overwritten.
    state_ = again ? TavrinClientState::Connecting : TavrinClientState::Inited;
    events_.Changed(event, {std::move(error), std::move(description)});
    if (!again) return;
    const auto pause = std::make_shared<asio::steady_timer>(io_, std::chrono::seconds(1));
    pause->async_wait([pause, self = shared_from_this()](std::error_code) { self->Try(); });
}

void ServerLink::Close(bool tell) {
    // Set at once, so that an End that runs before the posted part stays silent and does not
    // report a loss as well.
    state_ = TavrinClientState::Disconnecting;
    asio::post(io_, [self = shared_from_this(), tell, flight = engine::BeginFlight()] {
        self->opening_.reset();
        self->Drop();
        self->state_ = TavrinClientState::Inited;
        if (tell) self->events_.Changed(NetworkEvent::Disconnected, {});
    });
}

void ServerLink::AwaitNews() {
    asio::post(io_, [self = shared_from_this(), flight = engine::BeginFlight()] {
        // The ping keeps the flight until its pong, which comes behind all that the server said
        // before. Without a greeted connection nothing is awaited.
        if (self->channel_ && !self->attempt_) self->channel_->Ping(flight);
    });
}

void ServerLink::Send(Frame frame) {
    engine::ExpectNews();
    asio::post(io_, [self = shared_from_this(), frame = std::move(frame)] {
        // With no channel the frame is dropped, and no event tells of it.
        if (self->channel_) self->channel_->Send(frame);
    });
}

}  // namespace session
