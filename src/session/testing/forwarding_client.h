/*
 * Passes each call on to a wrapped client and keeps no state but the pointer to it. A derived
 * class overrides the calls it wants to change and reaches the wrapped client through Inner.
 * Connection state, callbacks and events stay with that client, so wrappers can be stacked.
 */
#pragma once

#include <memory>
#include <utility>

#include "session/client/imetagame_client.h"

namespace session {

// A client that leaves everything to another one. Those derived from it do one thing differently.
class ForwardingClient : public IMetagameClient {
public:
    // Must not be null, as the methods use it unchecked. Ownership is shared with whoever else
    // holds it.
    explicit ForwardingClient(std::shared_ptr<IMetagameClient> client) : client_(std::move(client)) {}

    const std::shared_ptr<MetagameClientStatusEventHandler>& StatusHandler() const override {
        return client_->StatusHandler();
    }
    void SetStatusHandler(std::shared_ptr<MetagameClientStatusEventHandler> handler) override {
        client_->SetStatusHandler(std::move(handler));
    }
    using IMetagameClient::Unsubscribe;
    void Unsubscribe(const std::string& route) override { client_->Unsubscribe(route); }
    bool IsConnected() const override { return client_->IsConnected(); }
    bool IsDisconnected() const override { return client_->IsDisconnected(); }
    int ConnectionNumber() const override { return client_->ConnectionNumber(); }
    void Connect() override { client_->Connect(); }
    void Reconnect() override { client_->Reconnect(); }
    void Disconnect() override { client_->Disconnect(); }
    void ForceDisconnect() override { client_->ForceDisconnect(); }
    void ClearCallbacks() override { client_->ClearCallbacks(); }
    void Destroy() override { client_->Destroy(); }
    void Send(const std::string& route, const google::protobuf::Message& argument,
              const google::protobuf::Message& answerType, MessageHandler success, ErrorHandler failure,
              std::uint64_t ticket) override {
        // The callbacks go on unwrapped, so they run when and where the inner client calls them.
        client_->Send(route, argument, answerType, std::move(success), std::move(failure), ticket);
    }
    void Listen(const std::string& route, const google::protobuf::Message& pushType, MessageHandler callback) override {
        client_->Listen(route, pushType, std::move(callback));
    }

protected:
    // Gives mutable access even from a const method; the reference is valid as long as something
    // owns the client, as this object does.
    IMetagameClient& Inner() const { return *client_; }

private:
    std::shared_ptr<IMetagameClient> client_;
};

}  // namespace session
