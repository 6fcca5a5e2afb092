#pragma once

#include <string>
#include <utility>
#include <vector>

#include "metagame/framework/requests.h"
#include "session/client/imetagame_client.h"

namespace metagame {

class MetagameProvider;

// The calls of one feature. A call changes the caches at once, as the server will, and then sends the request; the next
// log-in puts right what the server saw differently. Made anew at every start of the game.
class MetagameClient {
public:
    explicit MetagameClient(MetagameProvider& provider) : provider_(provider) {}
    virtual ~MetagameClient() = default;
    MetagameClient(const MetagameClient&) = delete;
    MetagameClient& operator=(const MetagameClient&) = delete;

    // Begins to listen for the server's pushes, with Subscribe().
    virtual void SubscribeToRoutes() {}
    void UnsubscribeFromRoutes();
    // A log-in has filled the caches: asks the server for what it didn't bring, without waiting for the answers.
    virtual void OnLoggedIn() {}
    // The server's day has turned while the player is logged in: asks for what comes anew with each. A log-in brings it
    // by itself.
    virtual void OnNewDay() {}
    // Ends all that the client waits for. Calls that come later end at once, cancelled.
    virtual void Dispose() { life_.Cancel(); }
    engine::CancellationToken CancellationToken() const { return life_.Token(); }

protected:
    MetagameProvider& Provider() const { return provider_; }
    session::IMetagameRequestHandler& Queue() const;

    // Sends a request in its turn. `success` gets the answer, or nothing if it takes no argument; `failure` the error's
    // code, or all of it. Either may be empty. The argument is a message, or a function that makes it when the request
    // is sent.
    template <protocol::ActionRoute Route>
    void Request(session::ArgumentOf<typename Route::Args> argument, AnswerHandler<typename Route::Answer> success,
                 FailureHandler failure) {
        AnnounceRequest();
        Queue().template Request<Route>(std::move(argument), Living<typename Route::Answer>(std::move(success)),
                                        Living(std::move(failure)));
    }
    // Sends it at once, beside the line.
    template <protocol::ActionRoute Route>
    void RequestOffQueue(session::ArgumentOf<typename Route::Args> argument,
                         AnswerHandler<typename Route::Answer> success, FailureHandler failure) {
        Queue().template RequestOffQueue<Route>(std::move(argument), Living<typename Route::Answer>(std::move(success)),
                                                Living(std::move(failure)));
    }

    // Beside the line too, for an answer that replaces what the player changes: it never takes a step back.
    template <protocol::StateRoute Route>
    void Refresh(session::ArgumentOf<typename Route::Args> argument, AnswerHandler<typename Route::Answer> success,
                 FailureHandler failure) {
        Queue().template Refresh<Route>(std::move(argument), Living<typename Route::Answer>(std::move(success)),
                                        Living(std::move(failure)));
    }

    // The same three, awaited: Task<Result<Answer>>. They end when the client does.
    template <protocol::ActionRoute Route>
    auto RequestTask(session::ArgumentOf<typename Route::Args> argument) {
        AnnounceRequest();
        return metagame::RequestTask<Route>(Queue(), std::move(argument), CancellationToken());
    }
    // In its turn, since it needs what the player did before; but a refusal concerns nobody but the caller.
    template <protocol::ActionRoute Route>
    auto TryTask(session::ArgumentOf<typename Route::Args> argument) {
        AnnounceRequest();
        return metagame::RequestTask<Route>(Queue(), std::move(argument), CancellationToken(),
                                            {.ShouldHandleError = false});
    }
    template <protocol::ActionRoute Route>
    auto RequestOffQueueTask(session::ArgumentOf<typename Route::Args> argument) {
        return metagame::RequestOffQueueTask<Route>(Queue(), std::move(argument), CancellationToken());
    }
    template <protocol::StateRoute Route>
    auto RefreshTask(session::ArgumentOf<typename Route::Args> argument) {
        return metagame::RefreshTask<Route>(Queue(), std::move(argument), CancellationToken());
    }

    // Refuses a call that was never sent.
    static void Fail(const FailureCallback& failure, const std::string& code = {}) {
        if (failure) failure(code);
    }

    // Calls back with every push on the route, until the game restarts.
    template <protocol::PushRoute Route>
    void Subscribe(std::function<void(const typename Route::Message&)> callback) {
        Session().template Subscribe<Route>(std::move(callback));
        routes_.emplace_back(Route::Route);
    }

private:
    session::IMetagameClient& Session() const;
    void AnnounceRequest() const;

    // Answers that come after the client's end are dropped: what they would change is gone.
    template <class Answer>
    std::function<void(const Answer&)> Living(AnswerHandler<Answer> success) const {
        return [success = std::move(success), life = CancellationToken()](const Answer& answer) {
            if (!life.IsCancelled()) success(answer);
        };
    }
    std::function<void(const MetagameError&)> Living(FailureHandler failure) const;

    MetagameProvider& provider_;
    engine::CancellationSource life_;
    std::vector<std::string> routes_;
};

}  // namespace metagame
