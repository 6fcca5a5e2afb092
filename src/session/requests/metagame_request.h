#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>

#include "session/client/imetagame_client.h"

namespace session {

struct RequestOptions {
    // Whether the failure of a queued request is a matter for the error handler; otherwise the line just goes on.
    bool ShouldHandleError = true;
};

// Builds the argument of a request at the moment when it is sent.
using Parameters = std::function<std::shared_ptr<google::protobuf::Message>()>;

// The same for callers: a message, or a function that returns one. {} is the empty message.
template <class Args>
class ArgumentOf {
public:
    ArgumentOf() : ArgumentOf(Args()) {}
    ArgumentOf(Args argument) : build_([argument = std::move(argument)] { return std::make_shared<Args>(argument); }) {}
    template <class Function>
    requires std::is_invocable_r_v<Args, Function> ArgumentOf(Function function)
        : build_([function = std::move(function)] { return std::make_shared<Args>(function()); }) {}

    operator Parameters() && { return std::move(build_); }

private:
    Parameters build_;
};

// One call of the server: where to, what with, and who wants to know the outcome. It can be sent several times, on one
// connection after the other; each time the argument is built anew.
class MetagameRequest : public std::enable_shared_from_this<MetagameRequest> {
public:
    using MessageHandler = IMetagameClient::MessageHandler;
    using ErrorHandler = IMetagameClient::ErrorHandler;
    // Called after the request's own callbacks; null when it succeeded.
    using Completion = std::function<void(const MetagameError*)>;

    MetagameRequest(int identifier, std::uint64_t ticket, std::string route, Parameters parameters,
                    const google::protobuf::Message& answerType, MessageHandler success, ErrorHandler failure,
                    RequestOptions options);
    ~MetagameRequest();

    int Identifier() const { return identifier_; }
    const std::string& Route() const { return route_; }
    bool ShouldHandleError() const { return options_.ShouldHandleError; }
    // "metagame.heroHandler.levelUp (#12)"
    std::string ToString() const;
    // As it would be sent now.
    std::shared_ptr<google::protobuf::Message> Argument() const { return parameters_(); }

    void Execute(IMetagameClient& client, Completion completion);
    // Ends it with an error of our own instead of an answer.
    void Fail(const MetagameError& error);
    // Nobody wants to know the outcome any more; whoever awaits it sees a cancellation.
    void Cancel();

private:
    const int identifier_;
    const std::uint64_t ticket_;
    const std::string route_;
    const Parameters parameters_;
    const std::unique_ptr<google::protobuf::Message> answerType_;
    MessageHandler success_;
    ErrorHandler failure_;
    RequestOptions options_;
    int attempts_ = 0;
};

// A request that is awaited. Dropping this does not withdraw it.
template <class T>
struct MetagameTaskRequest {
    int Identifier = 0;
    engine::Task<Answer<T>> Task;

    const engine::Task<Answer<T>>& GetAwaitable() const { return Task; }
};

}  // namespace session
