#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "session/transport/tavrin_types.h"

namespace protocol {
enum class Format;
}

namespace session {

class ThreadDispatcher;

// Hears what happens to one transport client. Called on the main thread.
class ITavrinListener {
public:
    virtual ~ITavrinListener() = default;
    virtual void OnRequestResponse(std::uint32_t request, const std::string& body) = 0;
    virtual void OnRequestError(std::uint32_t request, const TavrinError& error) = 0;
    virtual void OnNetworkEvent(TavrinNetWorkState state, const NetworkError& error) = 0;
    virtual void OnUserDefinedPush(const std::string& route, const std::string& body) = 0;
};

// Names a transport client; 0 names none.
using TavrinHandle = int;

// What the session needs of a transport. Its operations are called on the main thread; what it has to report reaches
// the listeners there too, through the dispatcher, never inside the call that caused it. Only a request that is refused
// outright fails at once.
class ITavrinBinding {
public:
    virtual ~ITavrinBinding() = default;

    virtual const std::shared_ptr<ThreadDispatcher>& QueueDispatcher() const = 0;
    virtual void SetQueueDispatcher(std::shared_ptr<ThreadDispatcher> dispatcher) = 0;

    // The listener has to live until Dispose(). The timeout, in seconds, is for each way to the
    // server or back while it connects.
    virtual TavrinHandle CreateClient(bool enableTls, bool enableReconnect, int connectionTimeout,
                                      ITavrinListener& listener) = 0;
    virtual void Dispose(TavrinHandle client) = 0;

    // The options are the JSON text of an object; empty for none. Throws when they are not, or the port is no port.
    virtual void Connect(TavrinHandle client, const std::string& host, int port,
                         const std::string& handshakeOptions) = 0;
    virtual void Disconnect(TavrinHandle client) = 0;
    virtual TavrinClientState State(TavrinHandle client) const = 0;
    virtual protocol::Format ClientSerializer(TavrinHandle client) const = 0;

    // The ticket names the request for good: the server doesn't run a request again that it has run under the same
    // ticket, but repeats its answer. 0 for requests that are never repeated.
    virtual void Request(TavrinHandle client, const std::string& route, std::string body, std::uint32_t request,
                         std::uint64_t ticket) = 0;

    // The file, among the app's read-only data, with the certificates that servers are known by.
    virtual void SetCertificateName(const std::string& name) = 0;
    // Without the check, any server will do that shows a certificate for its name from a trusted authority.
    virtual void SkipKeyPinCheck(bool skip) = 0;
};

// The transport over TCP, with TLS wherever it leaves this machine.
class TavrinBinding final : public ITavrinBinding {
public:
    TavrinBinding();
    ~TavrinBinding() override;

    const std::shared_ptr<ThreadDispatcher>& QueueDispatcher() const override;
    void SetQueueDispatcher(std::shared_ptr<ThreadDispatcher> dispatcher) override;
    TavrinHandle CreateClient(bool enableTls, bool enableReconnect, int connectionTimeout,
                              ITavrinListener& listener) override;
    void Dispose(TavrinHandle client) override;
    void Connect(TavrinHandle client, const std::string& host, int port, const std::string& handshakeOptions) override;
    void Disconnect(TavrinHandle client) override;
    TavrinClientState State(TavrinHandle client) const override;
    protocol::Format ClientSerializer(TavrinHandle client) const override;
    void Request(TavrinHandle client, const std::string& route, std::string body, std::uint32_t request,
                 std::uint64_t ticket) override;
    void SetCertificateName(const std::string& name) override;
    void SkipKeyPinCheck(bool skip) override;

private:
    struct Client;
    struct Clients;
    class Network;

    Client& Find(TavrinHandle client) const;

    std::shared_ptr<ThreadDispatcher> dispatcher_;
    std::shared_ptr<Clients> clients_;
    std::unique_ptr<Network> network_;
    std::string certificateFile_;
    bool skipKeyPinCheck_ = false;
};

}  // namespace session
