/*
 * Plays the server: functions given to MockRoute answer requests, and Push delivers messages to
 * whoever called Listen. Send looks among the mocked routes first and passes on what it does not
 * find there. Listen and Unsubscribe keep a table of their own for Push and tell the fallback too,
 * so both know the same subscribers.
 */
#pragma once

#include <functional>
#include <map>
#include <stdexcept>
#include <string>

#include "session/testing/default_fallback_metagame_client.h"
#include "session/testing/forwarding_client.h"

namespace session {

// Answers chosen routes from functions, at once, and leaves the rest to another client.
//
//     MockMetagameClient client;
//     client.MockRoute<routes::PlayerChangeName>([](const protos::ChangeNameArgs& args) { ... return answer; });
//     client.Push<routes::RefreshStorePush>({});
class MockMetagameClient final : public ForwardingClient {
public:
    explicit MockMetagameClient(
        std::shared_ptr<IMetagameClient> fallback = std::make_shared<DefaultFallbackMetagameClient>())
        : ForwardingClient(std::move(fallback)) {}

    // A route can be mocked only once.
    template <protocol::RequestRoute Route>
    void MockRoute(std::function<typename Route::Answer(const typename Route::Args&)> answer) {
        // Wraps the typed function so that all routes fit into one map. Success is called within
        // Send itself; the failure callback is never used for a mocked route.
        auto respond = [answer = std::move(answer)](const google::protobuf::Message& argument,
                                                    const MessageHandler& success) {
            // The cast is unchecked: a request sent under this route must carry Route::Args.
            const typename Route::Answer response = answer(static_cast<const typename Route::Args&>(argument));
            if (success) success(response);
        };
        // emplace keeps a function that is there already and reports false.
        if (!routes_.emplace(Route::Route, std::move(respond)).second) {
            throw std::invalid_argument(std::string(Route::Route) + " is mocked already");
        }
    }

    // As if the server had sent it. Reaches the latest subscriber of the route.
    template <protocol::PushRoute Route>
    void Push(const typename Route::Message& message) {
        // A push that nobody listens to vanishes without an error.
        const auto listener = listeners_.find(Route::Route);
        if (listener != listeners_.end()) listener->second(message);
    }

    using IMetagameClient::Unsubscribe;
    void Unsubscribe(const std::string& route) override {
        listeners_.erase(route);
        ForwardingClient::Unsubscribe(route);
    }
    void Send(const std::string& route, const google::protobuf::Message& argument,
              const google::protobuf::Message& answerType, MessageHandler success, ErrorHandler failure,
              std::uint64_t ticket) override {
        const auto mocked = routes_.find(route);
        if (mocked != routes_.end()) return mocked->second(argument, success);
        ForwardingClient::Send(route, argument, answerType, std::move(success), std::move(failure), ticket);
    }
    void Listen(const std::string& route, const google::protobuf::Message& pushType, MessageHandler callback) override {
        // Copied first, as the next line moves the callback away. A second Listen for a route
        // replaces the first one here.
        listeners_[route] = callback;
        ForwardingClient::Listen(route, pushType, std::move(callback));
    }

private:
    std::map<std::string, std::function<void(const google::protobuf::Message&, const MessageHandler&)>, std::less<>>
        routes_;
    std::map<std::string, MessageHandler, std::less<>> listeners_;
};

}  // namespace session
