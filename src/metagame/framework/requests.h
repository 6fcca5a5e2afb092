#pragma once

#include <concepts>
#include <functional>
#include <string>
#include <utility>

#include "engine/core/task.h"
#include "metagame/framework/callback.h"
#include "metagame/framework/result.h"
#include "session/requests/imetagame_request_handler.h"

namespace metagame {

// What to do with an answer: a function of the message, or one without arguments when the arrival is all that counts.
template <class Answer>
class AnswerHandler {
public:
    AnswerHandler() = default;
    AnswerHandler(std::nullptr_t) {}
    template <std::invocable<const Answer&> Function>
    AnswerHandler(Function handler) : handler_(std::move(handler)) {}
    template <std::invocable Function>
    AnswerHandler(Function handler) : handler_([handler = std::move(handler)](const Answer&) mutable { handler(); }) {}

    void operator()(const Answer& answer) const {
        if (handler_) handler_(answer);
    }

private:
    std::function<void(const Answer&)> handler_;
};

// What to do with an error: a function of its code, or of the whole error where the server's message counts too.
class FailureHandler {
public:
    FailureHandler() = default;
    FailureHandler(std::nullptr_t) {}
    template <std::invocable<const std::string&> Function>
    FailureHandler(Function handler) {
        if constexpr (std::constructible_from<bool, Function>) {
            if (!handler) return;
        }
        handler_ = [handler = std::move(handler)](const MetagameError& error) { handler(error.Code); };
    }
    template <std::invocable<const MetagameError&> Function>
    FailureHandler(Function handler) : handler_(std::move(handler)) {}

    void operator()(const MetagameError& error) const {
        if (handler_) handler_(error);
    }

private:
    std::function<void(const MetagameError&)> handler_;
};

// Turns an answer into a result. The end of the token ends the wait at once.
template <class Answer>
engine::Task<Result<Answer>> AwaitAnswer(engine::Task<session::Answer<Answer>> request,
                                         engine::CancellationToken token) {
    auto wait = engine::WithToken(std::move(request), std::move(token));
    session::Answer<Answer> answer = co_await wait;
    if (answer.Error) co_return Error(*answer.Error);
    co_return std::move(*answer.Value);
}

// Awaits a call of the server:
//     const auto result = co_await RequestTask<routes::GetGuild>(queue, args, token);
// When the token ends, so does the wait, but the request is not withdrawn: the server still applies it. A token that
// has ended already stops the call before anything is sent.
template <protocol::ActionRoute Route>
engine::Task<Result<typename Route::Answer>> RequestTask(session::IMetagameRequestHandler& queue,
                                                         session::ArgumentOf<typename Route::Args> argument,
                                                         engine::CancellationToken token = {},
                                                         session::RequestOptions options = {}) {
    if (token.IsCancelled()) return engine::CompletionSource<Result<typename Route::Answer>>().Task();
    return AwaitAnswer(queue.Request<Route>(std::move(argument), options).Task, std::move(token));
}

// The same beside the line of requests.
template <protocol::ActionRoute Route>
engine::Task<Result<typename Route::Answer>> RequestOffQueueTask(session::IMetagameRequestHandler& queue,
                                                                 session::ArgumentOf<typename Route::Args> argument,
                                                                 engine::CancellationToken token = {}) {
    if (token.IsCancelled()) return engine::CompletionSource<Result<typename Route::Answer>>().Task();
    return AwaitAnswer(queue.RequestOffQueue<Route>(std::move(argument)).Task, std::move(token));
}

// The same for an answer that replaces what the player changes.
template <protocol::StateRoute Route>
engine::Task<Result<typename Route::Answer>> RefreshTask(session::IMetagameRequestHandler& queue,
                                                         session::ArgumentOf<typename Route::Args> argument,
                                                         engine::CancellationToken token = {}) {
    if (token.IsCancelled()) return engine::CompletionSource<Result<typename Route::Answer>>().Task();
    return AwaitAnswer(queue.Refresh<Route>(std::move(argument)).Task, std::move(token));
}

}  // namespace metagame
