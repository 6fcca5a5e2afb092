/*
 * A client that accepts every call and acts on none, apart from keeping the status handler it is
 * given. Callbacks passed to Send and Listen are dropped uncalled when the call returns.
 */
#pragma once

#include "session/client/imetagame_client.h"

namespace session {

// Does nothing and answers nothing. Whoever awaits one of its requests sees a cancellation.
class NullMetagameClient final : public IMetagameClient {
public:
    const std::shared_ptr<MetagameClientStatusEventHandler>& StatusHandler() const override { return status_; }
    void SetStatusHandler(std::shared_ptr<MetagameClientStatusEventHandler> handler) override {
        status_ = std::move(handler);
    }
    using IMetagameClient::Unsubscribe;
    void Unsubscribe(const std::string&) override {}
    // Neither connected nor disconnected: here the one can't be taken for the opposite of the
    // other.
    bool IsConnected() const override { return false; }
    bool IsDisconnected() const override { return false; }
    int ConnectionNumber() const override { return 0; }
    void Connect() override {}
    void Reconnect() override {}
    void Disconnect() override {}
    void ForceDisconnect() override {}
    void ClearCallbacks() override {}
    void Destroy() override {}
    void Send(const std::string&, const google::protobuf::Message&, const google::protobuf::Message&, MessageHandler,
              ErrorHandler, std::uint64_t) override {}
    void Listen(const std::string&, const google::protobuf::Message&, MessageHandler) override {}

private:
    // Starts with a handler of its own, so StatusHandler() is not null unless SetStatusHandler has
    // stored a null.
    std::shared_ptr<MetagameClientStatusEventHandler> status_ = std::make_shared<MetagameClientStatusEventHandler>();
};

}  // namespace session
