#pragma once

#include <utility>

#include "engine/core/cancellation.h"
#include "engine/core/task.h"
#include "session/requests/imetagame_request_handler.h"

namespace modules {

// The way of a module to the server. Whatever waits for an answer is cancelled when the module goes, so coroutines may
// use `this`. Operations return tasks; callers with callbacks pass them to session::ToCallbacks.
class ModuleClient {
public:
    ModuleClient(const ModuleClient&) = delete;
    ModuleClient& operator=(const ModuleClient&) = delete;

protected:
    template <class Route>
    using AnswerTo = engine::Task<session::Answer<typename Route::Answer>>;

    explicit ModuleClient(session::IMetagameRequestHandler& queue) : queue_(queue) {}
    ~ModuleClient() = default;

    // Waits for its turn in the line.
    template <protocol::ActionRoute Route>
    AnswerTo<Route> Request(session::ArgumentOf<typename Route::Args> argument) const {
        return engine::WithToken(queue_.Request<Route>(std::move(argument)).GetAwaitable(), life_.Token());
    }
    template <protocol::ActionRoute Route>
    AnswerTo<Route> RequestOffQueue(session::ArgumentOf<typename Route::Args> argument) const {
        return engine::WithToken(queue_.RequestOffQueue<Route>(std::move(argument)).GetAwaitable(), life_.Token());
    }
    // For state that the player changes, too.
    template <protocol::StateRoute Route>
    AnswerTo<Route> Refresh(session::ArgumentOf<typename Route::Args> argument) const {
        return engine::WithToken(queue_.Refresh<Route>(std::move(argument)).GetAwaitable(), life_.Token());
    }

    // Cancelled when the module goes.
    engine::CancellationToken Life() const { return life_.Token(); }

private:
    session::IMetagameRequestHandler& queue_;
    engine::CancellationSource life_;
};

}  // namespace modules
