#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <utility>

#include "engine/core/faults.h"
#include "engine/core/frame_loop.h"
#include "engine/core/task.h"
#include "session/client/imetagame_client.h"
#include "session/dispatch/thread_dispatcher.h"

namespace session {

// For callers that take callbacks where a task is at hand. The callbacks run in a later frame, also for a task that is
// done already; empty ones are skipped. A task that failed or was cancelled counts as a failure like any other.

// Hands over the finished task itself, whatever its outcome.
template <class T>
void ToCallbacks(engine::Task<T> task, std::function<void(const engine::Task<T>&)> completion,
                 std::shared_ptr<ThreadDispatcher> dispatcher = ThreadDispatcher::Default()) {
    const engine::Task<T> finished = task;
    task.Then([finished, dispatcher, completion = std::move(completion)] {
        if (completion) dispatcher->Dispatch([finished, completion] { completion(finished); });
    });
}

// The value of a task that is done, or the error that ended it.
template <class T>
std::optional<MetagameError> FailureOf(const engine::Task<T>& finished) {
    try {
        finished.Result();
        return std::nullopt;
    } catch (...) {
        return MetagameError{"TASK-FAILED", engine::FaultText(std::current_exception()), {}};
    }
}

// A request's outcome.
template <class T>
void ToCallbacks(engine::Task<Answer<T>> task, std::function<void(const T&)> success,
                 std::function<void(const MetagameError&)> failure,
                 std::shared_ptr<ThreadDispatcher> dispatcher = ThreadDispatcher::Default()) {
    ToCallbacks<Answer<T>>(
        std::move(task),
        [success = std::move(success), failure = std::move(failure)](const engine::Task<Answer<T>>& finished) {
            std::optional<MetagameError> error = FailureOf(finished);
            if (!error) error = finished.Result().Error;
            if (error) {
                if (failure) failure(*error);
            } else if (success) {
                success(*finished.Result().Value);
            }
        },
        std::move(dispatcher));
}

// An error, or none after success.
inline void ToCallbacks(engine::Task<std::optional<MetagameError>> task, std::function<void()> success,
                        std::function<void(const MetagameError&)> failure,
                        std::shared_ptr<ThreadDispatcher> dispatcher = ThreadDispatcher::Default()) {
    using Finished = engine::Task<std::optional<MetagameError>>;
    ToCallbacks<std::optional<MetagameError>>(
        std::move(task),
        [success = std::move(success), failure = std::move(failure)](const Finished& finished) {
            std::optional<MetagameError> error = FailureOf(finished);
            if (!error) error = finished.Result();
            if (error) {
                if (failure) failure(*error);
            } else if (success) {
                success();
            }
        },
        std::move(dispatcher));
}

// The same task, but it ends cancelled when it takes longer than the timeout, in real time.
template <class T>
engine::Task<T> WithTimeout(engine::Task<T> task, int milliseconds) {
    const auto late = std::make_shared<engine::CancellationSource>();
    engine::RealDelay(milliseconds / 1000.0).Then([late] { late->Cancel(); });
    return engine::WithToken(std::move(task), late->Token());
}

}  // namespace session
