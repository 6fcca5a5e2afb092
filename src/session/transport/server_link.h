#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <string>

#include "session/transport/frame.h"
#include "session/transport/tavrin_types.h"

namespace protocol {
enum class Format;
}

namespace asio {
class io_context;
}

namespace session {

class FrameChannel;

// Where a connection leads and how it is secured.
struct LinkTarget {
    std::string Host;
    int Port = 0;
    std::string Handshake;        // JSON text of the client's handshake options
    std::string CertificateFile;  // empty: no TLS, which only leads to this machine
    bool CheckKeyPin = true;
    int LongestWaySeconds = 0;  // to the server, or back, while it connects
    bool Reconnect = false;     // try again by itself after a loss
};

// One connection to the server, from the first attempt until it ends. It runs on the thread of its io_context; State
// and Send may be used from any thread.
class ServerLink : public std::enable_shared_from_this<ServerLink> {
public:
    // Both are called on the link's own thread, and nothing after Close(false).
    struct Events {
        std::function<void(NetworkEvent, NetworkError)> Changed;
        std::function<void(Frame)> Arrived;
    };

    ServerLink(asio::io_context& io, LinkTarget target, Events events);
    ~ServerLink();

    void Open();
    // Ends it for good. With `tell` its end is still reported, as a disconnection.
    void Close(bool tell);
    void Send(Frame frame);
    // Begins a flight that ends when all that the server has to say so far has been reported.
    void AwaitNews();

    // Already tells what an event is about when the event is reported.
    TavrinClientState State() const { return state_; }
    // The form of messages, as the server chose it.
    protocol::Format Format() const { return format_; }

private:
    struct Attempt;

    void Try();
    void LimitStep(const std::shared_ptr<Attempt>& attempt);
    void Connect(std::shared_ptr<Attempt> attempt);
    void Greet(std::shared_ptr<Attempt> attempt);
    void Receive(Frame frame);
    void Drop();
    void End(NetworkEvent event, std::string error, std::string description);

    asio::io_context& io_;
    const LinkTarget target_;
    Events events_;
    std::atomic<TavrinClientState> state_ = TavrinClientState::Inited;
    std::atomic<protocol::Format> format_;
    std::shared_ptr<void> opening_;  // in flight until it is reported how the attempt went
    std::shared_ptr<Attempt> attempt_;
    std::shared_ptr<FrameChannel> channel_;
};

}  // namespace session
