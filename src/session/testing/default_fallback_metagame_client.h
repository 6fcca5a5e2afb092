/*
 * Stands in for a server connection with no more than a flag and a counter. Listeners attach to
 * the status object, on which Connect, Reconnect and Disconnect raise their events; Listen and
 * Unsubscribe do nothing, as no push ever comes.
 */
#pragma once

#include "session/client/imetagame_client.h"

namespace session {

// A client without a server: it connects at once and fails every request with "404".
class DefaultFallbackMetagameClient final : public IMetagameClient {
public:
    const std::shared_ptr<MetagameClientStatusEventHandler>& StatusHandler() const override { return status_; }
    // Must not be null, since the next connect or disconnect raises an event on it.
    void SetStatusHandler(std::shared_ptr<MetagameClientStatusEventHandler> handler) override {
        status_ = std::move(handler);
    }
    using IMetagameClient::Unsubscribe;
    void Unsubscribe(const std::string&) override {}
    bool IsConnected() const override { return isConnected_; }
    int ConnectionNumber() const override { return connections_; }
    void Connect() override;
    void Reconnect() override;
    void Disconnect() override;
    void ForceDisconnect() override { Disconnect(); }
    // A fresh object drops the listeners, while whoever still holds the old one keeps it valid.
    void ClearCallbacks() override { status_ = std::make_shared<MetagameClientStatusEventHandler>(); }
    void Destroy() override { ClearCallbacks(); }
    void Send(const std::string& route, const google::protobuf::Message& argument,
              const google::protobuf::Message& answerType, MessageHandler success, ErrorHandler failure,
              std::uint64_t ticket) override;
    void Listen(const std::string&, const google::protobuf::Message&, MessageHandler) override {}

private:
    std::shared_ptr<MetagameClientStatusEventHandler> status_ = std::make_shared<MetagameClientStatusEventHandler>();
    bool isConnected_ = false;
    // The first connect makes it 1; a disconnect leaves it unchanged.
    int connections_ = 0;
};

}  // namespace session
