#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "engine/core/event.h"
#include "protocol/routes.h"
#include "session/requests/metagame_request.h"
#include "session/requests/provisional_ids.h"

namespace session {

// What to do about a queued request that failed.
class IErrorHandler {
public:
    virtual ~IErrorHandler() = default;
    virtual void HandleQueuedRequestFailed(const MetagameRequest& request, const MetagameError& error) = 0;
};

// How an error handler acts on the line of requests.
class IMetagameClientQueueWriteAccess {
public:
    virtual ~IMetagameClientQueueWriteAccess() = default;
    // The head is done with: it leaves the line, and the next one is sent.
    virtual void FinishQueuedRequest() = 0;
    // Empties the line.
    virtual void ResetQueue() = 0;
};

// Sends the requests of the game's features: one after the other in the order in which they came, or off the queue, at
// once and side by side. Nothing is sent before the player has logged in on the present connection (ResumeRequests).
//
//     queue.Request<routes::HeroLevelUp>([=] { return MakeArgs(hero); },
//                                        [](const protos::DefaultResponse&) { ... },
//                                        [](const session::MetagameError& error) { ... });
//
// Callbacks may be empty. The forms without them are awaited: co_await
// queue.Request<routes::GetFriends>({}).GetAwaitable().
class IMetagameRequestHandler {
public:
    using MessageHandler = MetagameRequest::MessageHandler;
    using ErrorHandler = MetagameRequest::ErrorHandler;

    virtual ~IMetagameRequestHandler() = default;

    // Returns the request's identifier.
    template <protocol::ActionRoute Route>
    int Request(ArgumentOf<typename Route::Args> argument, std::function<void(const typename Route::Answer&)> success,
                ErrorHandler failure, RequestOptions options = {}) {
        return StartCall<Route>(Way::Queued, std::move(argument), std::move(success), std::move(failure), options);
    }
    template <protocol::ActionRoute Route>
    MetagameTaskRequest<typename Route::Answer> Request(ArgumentOf<typename Route::Args> argument,
                                                        RequestOptions options = {}) {
        return StartTask<Route>(Way::Queued, std::move(argument), options);
    }
    template <protocol::ActionRoute Route>
    int RequestOffQueue(ArgumentOf<typename Route::Args> argument,
                        std::function<void(const typename Route::Answer&)> success, ErrorHandler failure) {
        return StartCall<Route>(Way::OffQueue, std::move(argument), std::move(success), std::move(failure), {});
    }
    template <protocol::ActionRoute Route>
    MetagameTaskRequest<typename Route::Answer> RequestOffQueue(ArgumentOf<typename Route::Args> argument) {
        return StartTask<Route>(Way::OffQueue, std::move(argument), {});
    }
    // Off the queue too, for a question whose answer replaces state that the player changes before the server knows.
    // The answer never lacks such a change: the question waits until the line is empty, and is put again whenever
    // another request was made before the answer came. So it must do no harm twice.
    template <protocol::StateRoute Route>
    int Refresh(ArgumentOf<typename Route::Args> argument, std::function<void(const typename Route::Answer&)> success,
                ErrorHandler failure) {
        return StartCall<Route>(Way::Refresh, std::move(argument), std::move(success), std::move(failure), {});
    }
    template <protocol::StateRoute Route>
    MetagameTaskRequest<typename Route::Answer> Refresh(ArgumentOf<typename Route::Args> argument) {
        return StartTask<Route>(Way::Refresh, std::move(argument), {});
    }
    // The last moment to send changes that are held back.
    engine::Event<> BeforeRefreshCounts;

    // Requests leave with the server's ids in place of these.
    session::ProvisionalIds ProvisionalIds;

    virtual void SetErrorHandler(std::shared_ptr<IErrorHandler> errorHandler) = 0;
    // The request keeps its place and is still sent, but its outcome is ignored.
    virtual void CancelRequest(int identifier) = 0;
    // Forgets every request without a word.
    virtual void ClearAllRequests() = 0;
    // The player is logged in on the present connection: what has not been sent on it goes out, and so does what comes.
    virtual void ResumeRequests() = 0;

    // Whether no request waits to be sent or answered, and how many there were so far: who asks the server for the
    // player's state learns by them whether the answer holds all that was done.
    virtual bool IsIdle() const { return true; }
    virtual int RequestsMade() const { return 0; }
    // The same without refreshes, which change nothing.
    virtual int ChangesMade() const { return 0; }

protected:
    enum class Way { Queued, OffQueue, Refresh };
    struct Call {
        Way How;
        std::string Route;
        session::Parameters Parameters;
        const google::protobuf::Message& AnswerType;
        MessageHandler Success;
        ErrorHandler Failure;
        RequestOptions Options;
    };
    virtual int Start(Call call) = 0;

private:
    template <class Route>
    int StartCall(Way way, Parameters parameters, std::function<void(const typename Route::Answer&)> success,
                  ErrorHandler failure, RequestOptions options) {
        using Answer = typename Route::Answer;
        MessageHandler succeeded;
        if (success) {
            succeeded = [success = std::move(success)](const google::protobuf::Message& answer) {
                success(static_cast<const Answer&>(answer));
            };
        }
        return Start({way, std::string(Route::Route), std::move(parameters), Answer::default_instance(),
                      std::move(succeeded), std::move(failure), options});
    }

    template <class Route>
    MetagameTaskRequest<typename Route::Answer> StartTask(Way way, Parameters parameters, RequestOptions options) {
        using Result = Answer<typename Route::Answer>;
        engine::CompletionSource<Result> source(engine::Resume::AtOnce);
        const int identifier = StartCall<Route>(
            way, std::move(parameters),
            [source](const typename Route::Answer& answer) {
                source.SetValue(Result{answer, std::nullopt});
            },
            [source](const MetagameError& error) {
                source.SetValue(Result{std::nullopt, error});
            },
            options);
        return {identifier, source.Task()};
    }
};

}  // namespace session
