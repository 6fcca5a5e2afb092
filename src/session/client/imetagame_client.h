#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "engine/core/event.h"
#include "engine/core/task.h"
#include "protocol/routes.h"
#include "session/client/metagame_error.h"
#include "session/transport/tavrin_types.h"

namespace google::protobuf {
class Message;
}

namespace session {

class IMetagameClient;

// The life of a session's connection, as the game follows it. The errors are empty where there is nothing to tell.
struct MetagameClientStatusEventHandler {
    engine::Event<IMetagameClient&> OnConnectedEvent;
    engine::Event<IMetagameClient&, const NetworkError&> OnFailedToConnectEvent;
    engine::Event<IMetagameClient&> OnReconnectedEvent;
    engine::Event<IMetagameClient&, const NetworkError&> OnDisconnectedEvent;
    engine::Event<IMetagameClient&, const NetworkError&> OnKickedEvent;
};

// What a request ended with: a value, or else an error.
template <class T>
struct Answer {
    std::optional<T> Value;
    std::optional<MetagameError> Error;

    explicit operator bool() const { return Value.has_value(); }
};

// A session with the game server: requests by route, pushes by route, one connection. All of it happens on the main
// thread.
class IMetagameClient {
public:
    using MessageHandler = std::function<void(const google::protobuf::Message&)>;
    using ErrorHandler = std::function<void(const MetagameError&)>;

    virtual ~IMetagameClient() = default;

    // Who hears of the connection. Never null.
    virtual const std::shared_ptr<MetagameClientStatusEventHandler>& StatusHandler() const = 0;
    virtual void SetStatusHandler(std::shared_ptr<MetagameClientStatusEventHandler> handler) = 0;

    // Sends a message and calls back once, with the answer or with an error:
    //     client.Request<routes::Authenticate>(args, [](const protos::AuthenticateResponse& answer) { ... }, failed);
    template <protocol::RequestRoute Route>
    void Request(const typename Route::Args& argument, std::function<void(const typename Route::Answer&)> success,
                 ErrorHandler failure) {
        Send(std::string(Route::Route), argument, Route::Answer::default_instance(),
             Typed<typename Route::Answer>(std::move(success)), std::move(failure), 0);
    }
    // The same, to be awaited.
    template <protocol::RequestRoute Route>
    engine::Task<Answer<typename Route::Answer>> Request(const typename Route::Args& argument) {
        using Result = Answer<typename Route::Answer>;
        engine::CompletionSource<Result> source(engine::Resume::AtOnce);
        Request<Route>(
            argument,
            [source](const typename Route::Answer& answer) {
                source.SetValue(Result{answer, std::nullopt});
            },
            [source](const MetagameError& error) {
                source.SetValue(Result{std::nullopt, error});
            });
        return source.Task();
    }

    // Calls back with every push on the route, beside those who listen already, until Unsubscribe().
    template <protocol::PushRoute Route>
    void Subscribe(std::function<void(const typename Route::Message&)> callback) {
        Listen(std::string(Route::Route), Route::Message::default_instance(),
               Typed<typename Route::Message>(std::move(callback)));
    }
    template <protocol::PushRoute Route>
    void Unsubscribe() {
        Unsubscribe(std::string(Route::Route));
    }
    virtual void Unsubscribe(const std::string& route) = 0;

    virtual bool IsConnected() const = 0;
    virtual bool IsDisconnected() const { return !IsConnected(); }
    // Tells one connection from the next: it has changed by the time that a new one stands.
    virtual int ConnectionNumber() const = 0;

    virtual void Connect() = 0;
    virtual void Reconnect() = 0;
    // Ends the connection silently.
    virtual void Disconnect() = 0;
    // Drops the connection; the status handler hears of it as of any loss.
    virtual void ForceDisconnect() = 0;
    virtual void ClearCallbacks() = 0;
    virtual void Destroy() = 0;

    // What Request and Subscribe come down to. A request with a ticket may be sent again on a later connection under
    // the same ticket: the server then repeats its answer instead of doing the work twice.
    virtual void Send(const std::string& route, const google::protobuf::Message& argument,
                      const google::protobuf::Message& answerType, MessageHandler success, ErrorHandler failure,
                      std::uint64_t ticket) = 0;
    virtual void Listen(const std::string& route, const google::protobuf::Message& pushType,
                        MessageHandler callback) = 0;

private:
    template <class T>
    static MessageHandler Typed(std::function<void(const T&)> handler) {
        return [handler = std::move(handler)](const google::protobuf::Message& message) {
            if (handler) handler(static_cast<const T&>(message));
        };
    }
};

}  // namespace session
