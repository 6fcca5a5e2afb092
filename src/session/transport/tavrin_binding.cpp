/*
 * Runs the connections of all transport clients on one network thread and hands their news to the
 * listeners through a dispatcher. Each client is an entry in a table under its handle, and
 * connecting gives it a new link whose callbacks queue closures for the main thread. A closure
 * looks its client up again when it runs, since the client may have been disposed of or connected
 * anew in the meantime. Requests go the other way, straight from the caller to the link. A handle
 * has to come from CreateClient; for an unknown one most operations throw, while Dispose does
 * nothing.
 */
#include "session/transport/tavrin_binding.h"

#include <asio/executor_work_guard.hpp>
#include <asio/io_context.hpp>
#include <asio/post.hpp>
#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <thread>
#include <utility>
#include <vector>

#include "engine/core/faults.h"
#include "engine/core/in_flight.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "protocol/codec.h"
#include "session/dispatch/thread_dispatcher.h"
#include "session/transport/server_error.h"
#include "session/transport/server_link.h"

namespace session {
namespace {

// What the transport's news mean for its listener: a kick is also the end of the connection.
std::vector<TavrinNetWorkState> ChangesOf(NetworkEvent event) {
    switch (event) {
        case NetworkEvent::Connected:
            return {TavrinNetWorkState::Connected};
        case NetworkEvent::Unreachable:
        case NetworkEvent::Refused:
            return {TavrinNetWorkState::FailToConnect};
        case NetworkEvent::Disconnected:
        case NetworkEvent::Lost:
            return {TavrinNetWorkState::Disconnected};
        case NetworkEvent::Kicked:
            return {TavrinNetWorkState::Kicked, TavrinNetWorkState::Disconnected};
        case NetworkEvent::Broken:
            return {TavrinNetWorkState::Error};
    }
    return {};
}

}  // namespace

struct TavrinBinding::Client {
    ITavrinListener& Listener;
    bool Tls;
    bool Reconnect;
    int Timeout;
    // Null until the first Connect; each later Connect puts a new link in its place.
    std::shared_ptr<ServerLink> Link = {};
    // Whether the last thing that the listener heard was that there is a connection.
    bool ToldConnected = false;
};

// Shared with deliveries under way, which find out here whether there is still somebody to deliver to. Main thread
// only.
struct TavrinBinding::Clients {
    std::map<TavrinHandle, Client> ByHandle;
    TavrinHandle Last = 0;
    // The callback holds a bare pointer to this table, so the table must not move in memory. The
    // binding makes it once, behind a shared_ptr.
    engine::Subscription NewsAwaited = engine::NewsAwaited().Subscribe([this] {
        for (const auto& [handle, client] : ByHandle) {
            if (client.Link) client.Link->AwaitNews();
        }
    });

    // Passes on one event, which may be two states. The client is looked up afresh for each,
    // because the listener may dispose of it or connect again while it hears the first: if it
    // reconnects on Kicked, the link differs and the Disconnected that would follow is dropped.
    void Report(TavrinHandle handle, const ServerLink* link, NetworkEvent event, const NetworkError& error) {
        for (const TavrinNetWorkState state : ChangesOf(event)) {
            const auto client = ByHandle.find(handle);
            // Old news once another connection has been asked for.
            if (client == ByHandle.end() || client->second.Link.get() != link) return;
            // Broken leaves the flag alone, since the connection's end is reported separately. The
            // flag is set before the listener is called, so a Request made from inside the
            // callback already sees it.
            if (event != NetworkEvent::Broken) client->second.ToldConnected = state == TavrinNetWorkState::Connected;
            client->second.Listener.OnNetworkEvent(state, error);
        }
    }

    void Deliver(TavrinHandle handle, const Frame& frame, protocol::Format format) {
        const auto client = ByHandle.find(handle);
        if (client == ByHandle.end()) return;
        ITavrinListener& listener = client->second.Listener;
        if (frame.Kind == FrameKind::Answer) listener.OnRequestResponse(frame.Id, frame.Body);
        if (frame.Kind == FrameKind::Error) listener.OnRequestError(frame.Id, ReadServerError(frame.Body, format));
        if (frame.Kind == FrameKind::Push) listener.OnUserDefinedPush(frame.Route, frame.Body);
    }
};

// The thread on which all connections of a binding live.
class TavrinBinding::Network {
public:
    // The work guard keeps run() going even when idle, so it has to be stopped explicitly. The
    // outer post runs after the handlers already in line, the inner one after whatever those have
    // posted themselves. The join has to come before the members go, as the thread uses io_.
    ~Network() {
        // After everything that closing the connections has put in line.
        asio::post(io_, [this] { asio::post(io_, [this] { io_.stop(); }); });
        thread_.join();
    }
    asio::io_context& Io() { return io_; }

private:
    asio::io_context io_{1};
    asio::executor_work_guard<asio::io_context::executor_type> stay_{io_.get_executor()};
    // Declared last, so that io_ and its work guard exist before the thread starts to run them.
    std::thread thread_{engine::Guarded("the session", [this] { io_.run(); })};
};

TavrinBinding::TavrinBinding()
    : dispatcher_(ThreadDispatcher::Default()),
      clients_(std::make_shared<Clients>()),
      network_(std::make_unique<Network>()) {}

// Closes every link while the network thread still runs. Then the members go in reverse order:
// network_ finishes its queue and joins its thread before clients_ is released. Deliveries still
// waiting in the dispatcher hold only a weak pointer to the table and do nothing.
TavrinBinding::~TavrinBinding() {
    while (!clients_->ByHandle.empty()) Dispose(clients_->ByHandle.begin()->first);
}

const std::shared_ptr<ThreadDispatcher>& TavrinBinding::QueueDispatcher() const {
    return dispatcher_;
}

void TavrinBinding::SetQueueDispatcher(std::shared_ptr<ThreadDispatcher> dispatcher) {
    dispatcher_ = std::move(dispatcher);
}

TavrinHandle TavrinBinding::CreateClient(bool enableTls, bool enableReconnect, int connectionTimeout,
                                         ITavrinListener& listener) {
    // Counts up before use, so the first handle is 1 and 0 stays free to mean no client.
    const TavrinHandle handle = ++clients_->Last;
    clients_->ByHandle.emplace(handle, Client{listener, enableTls, enableReconnect, connectionTimeout});
    return handle;
}

void TavrinBinding::Dispose(TavrinHandle client) {
    const auto found = clients_->ByHandle.find(client);
    if (found == clients_->ByHandle.end()) return;
    // Closed silently, and the entry goes right after, so news already queued for this handle
    // finds no client.
    if (found->second.Link) found->second.Link->Close(false);
    clients_->ByHandle.erase(found);
}

// Turns a handle into its entry or throws. The reference stays valid while other clients come and
// go, as a map doesn't move its entries, but not beyond the Dispose of this one.
TavrinBinding::Client& TavrinBinding::Find(TavrinHandle client) const {
    const auto found = clients_->ByHandle.find(client);
    if (found == clients_->ByHandle.end()) throw std::invalid_argument("invalid client");
    return found->second;
}

void TavrinBinding::Connect(TavrinHandle handle, const std::string& host, int port,
                            const std::string& handshakeOptions) {
    Client& client = Find(handle);
    if (!handshakeOptions.empty() && !nlohmann::json::accept(handshakeOptions)) {
        throw std::invalid_argument("Cannot connect: invalid handshake options json data");
    }
    // Ports 1 and 65535 pass, 0 and 65536 don't. A TLS client without a certificate file has to be
    // stopped here, because the link takes an empty file name to mean no TLS.
    if (port < 1 || port > 65535 || (client.Tls && certificateFile_.empty())) {
        throw std::invalid_argument("Error when Connect was called");
    }
    // Comes after all the checks, so a Connect that throws leaves the earlier connection as it
    // was.
    if (client.Link) client.Link->Close(false);
    const LinkTarget target{
        .Host = host,
        .Port = port,
        .Handshake = handshakeOptions,
        .CertificateFile = client.Tls ? certificateFile_ : "",
        .CheckKeyPin = !skipKeyPinCheck_,
        .LongestWaySeconds = client.Timeout,
        .Reconnect = client.Reconnect,
    };
    // The link's thread only copies the news into the main thread's queue.
    const auto link = std::make_shared<std::weak_ptr<ServerLink>>();
    // The dispatcher is copied into the link's callbacks: setting another one later affects only
    // connections made after that. The table is held weakly, so a delivery that outlasts the
    // binding is dropped.
    const auto dispatch = [dispatcher = dispatcher_, clients = std::weak_ptr(clients_)](auto deliver) {
        dispatcher->Dispatch([clients, deliver = std::move(deliver)] {
            if (const auto living = clients.lock()) deliver(*living);
        });
    };
    // The callbacks have to exist before the link they refer to, so they share a holder that is
    // filled in afterwards. It holds the link weakly; a strong pointer would make the link own
    // itself through its events and never be freed.
    client.Link = std::make_shared<ServerLink>(
        network_->Io(), target,
        ServerLink::Events{
            .Changed =
                [=](NetworkEvent event, NetworkError error) {
                    dispatch([=](Clients& clients) { clients.Report(handle, link->lock().get(), event, error); });
                },
            .Arrived =
                [=](Frame frame) {
                    const auto living = link->lock();
                    if (!living) return;
                    // Read when the frame arrives, so that the delivery carries the format of the
                    // link that brought it, whatever link the client has by then.
                    const auto format = living->Format();
                    dispatch(
                        [=, frame = std::move(frame)](Clients& clients) { clients.Deliver(handle, frame, format); });
                },
        });
    *link = client.Link;
    // Opened last, once the holder is filled: before that, an arriving frame would be dropped and
    // an event would be taken for old news.
    client.Link->Open();
}

void TavrinBinding::Disconnect(TavrinHandle handle) {
    const Client& client = Find(handle);
    const TavrinClientState state = State(handle);
    // In other states there is nothing to end and the call does nothing. Without a link the state
    // is Inited, so Link isn't null here.
    if (state == TavrinClientState::Connecting || state == TavrinClientState::Connected) client.Link->Close(true);
}

TavrinClientState TavrinBinding::State(TavrinHandle handle) const {
    const Client& client = Find(handle);
    return client.Link ? client.Link->State() : TavrinClientState::Inited;
}

protocol::Format TavrinBinding::ClientSerializer(TavrinHandle handle) const {
    const Client& client = Find(handle);
    // Before the first Connect no server has chosen a format, and Protobuf is assumed.
    return client.Link ? client.Link->Format() : protocol::Format::Protobuf;
}

void TavrinBinding::Request(TavrinHandle handle, const std::string& route, std::string body, std::uint32_t request,
                            std::uint64_t ticket) {
    // The link's state runs ahead of what the listener has heard. A request is sent as soon as the
    // link is connected, even if that news is still queued. It is refused as not connected only if
    // the listener, too, doesn't believe in a connection, as before the first one.
    const Client& client = Find(handle);
    const char* refusal = nullptr;
    if (route.size() + body.size() > LongestFrame / 2) {
        refusal = "TVR-TOO-LONG";
    } else if (client.Link && client.Link->State() == TavrinClientState::Connected) {
        client.Link->Send({FrameKind::Request, request, ticket, route, std::move(body)});
    } else if (!client.ToldConnected) {
        refusal = "TVR-NOT-CONNECTED";
    }
    // Otherwise the connection has just been lost, and the listener is about to hear of it. The request shares the fate
    // of those under way: whoever reconnects decides about it.
    if (refusal) client.Listener.OnRequestError(request, {refusal, "Failed to send request", {}});
}

// One file serves all clients of the binding. Each Connect copies the path, so a change reaches
// only later connections.
void TavrinBinding::SetCertificateName(const std::string& name) {
    certificateFile_ = (std::filesystem::path(engine::Device::Current().Folders().package) / name).string();
}

void TavrinBinding::SkipKeyPinCheck(bool skip) {
    skipKeyPinCheck_ = skip;
}

}  // namespace session
