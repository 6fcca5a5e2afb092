#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/ordered_map.h"
#include "engine/core/event.h"
#include "session/transport/tavrin_binding.h"

namespace google::protobuf {
class Message;
}

namespace session {

// How the transport client connects.
struct TavrinConfig {
    // The transport's own attempts to get a lost connection back.
    bool EnableReconnect = false;
    // The file with the certificates that the server is known by. Without one there is no TLS.
    std::optional<std::string> CertificateName;
    // Seconds, for each way to the server or back while it connects.
    int ConnectionTimeout = 4;
};

// One client of the transport: numbers its requests, keeps who waits for their answers and who listens to which pushes,
// and turns messages into bytes and back.
class TavrinClient final : private ITavrinListener {
public:
    using MessageHandler = std::function<void(const google::protobuf::Message&)>;
    using ErrorHandler = std::function<void(const TavrinError&)>;

    TavrinClient(const TavrinConfig& config, std::shared_ptr<ITavrinBinding> binding);
    ~TavrinClient() override;
    TavrinClient(const TavrinClient&) = delete;
    TavrinClient& operator=(const TavrinClient&) = delete;

    engine::Event<TavrinNetWorkState, const NetworkError&> NetWorkStateChangedEvent;

    TavrinClientState State() const;
    // The options are sent as a JSON object of texts, in their order.
    void Connect(const std::string& host, int port, const base::OrderedMap<std::string, std::string>& handshakeOptions);
    void Disconnect();

    // Exactly one of the two is called, once: with an answer of the given type, or with an error, which an answer that
    // can't be read is too. For a request that was under way when its connection was lost, neither is: it is forgotten
    // when the next connection is made.
    void Request(const std::string& route, const google::protobuf::Message& argument,
                 const google::protobuf::Message& answerType, MessageHandler action, ErrorHandler errorAction,
                 std::uint64_t ticket = 0);

    // Every handler of a route gets each push, in the order in which they came.
    void OnRoute(const std::string& route, const google::protobuf::Message& pushType, MessageHandler action);
    void OffRoute(const std::string& route);

    // Ends the client. Requests that still wait fail.
    void Dispose();

private:
    struct Waiting {
        std::function<void(const std::string& body)> Answered;
        ErrorHandler Failed;
    };

    void OnRequestResponse(std::uint32_t request, const std::string& body) override;
    void OnRequestError(std::uint32_t request, const TavrinError& error) override;
    void OnNetworkEvent(TavrinNetWorkState state, const NetworkError& error) override;
    void OnUserDefinedPush(const std::string& route, const std::string& body) override;
    std::optional<Waiting> Take(std::uint32_t request);

    std::shared_ptr<ITavrinBinding> binding_;
    TavrinHandle client_;
    std::uint32_t lastRequest_ = 0;
    std::map<std::uint32_t, Waiting> waiting_;
    std::map<std::string, std::vector<std::function<void(const std::string& body)>>, std::less<>> listeners_;
};

}  // namespace session
