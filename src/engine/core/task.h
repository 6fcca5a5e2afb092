#pragma once

#include <concepts>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/core/cancellation.h"

namespace engine {

// How a task ended.
enum class Outcome { Pending, Value, Fault, Cancelled };

// When coroutines go on that wait for a value: inside the call that brings it, or when the frame's current phase ends.
enum class Resume { AtOnce, AfterPhase };

// The part of a task's state that does not depend on its type: the outcome and who waits for it.
class TaskStateBase {
public:
    TaskStateBase() = default;
    TaskStateBase(const TaskStateBase&) = delete;
    TaskStateBase& operator=(const TaskStateBase&) = delete;
    // A fault that nobody looked at is reported here.
    virtual ~TaskStateBase();

    bool Done() const { return outcome != Outcome::Pending; }
    // Ends the task with the exception that is being handled.
    void SetCurrentException();
    // Runs what waits for the task, in order of arrival.
    void Finish();
    bool End(Outcome how) {
        outcome = how;
        Finish();
        return true;
    }
    void ThrowUnlessValue();
    void Then(std::function<void()> continuation);

    Outcome outcome = Outcome::Pending;
    bool observed = false;
    Resume resume = Resume::AtOnce;
    std::exception_ptr fault;

private:
    std::vector<std::function<void()>> waiting_;
};

template <class T>
struct TaskState final : TaskStateBase {
    std::optional<T> value;
};
template <>
struct TaskState<void> final : TaskStateBase {};

// Resumes the coroutine at the end of the frame loop's current phase; at once where there is no loop.
void ResumeLater(std::coroutine_handle<> handle);

// Work that may take a while. A function that returns a Task and uses co_await is a coroutine: it starts at once, runs
// inside the call for as long as nothing makes it wait, and goes on between the phases of a frame otherwise.
//
//     Task<int> Price(std::string id) {
//         auto offer = co_await LoadOffer(id);
//         co_return offer.price;
//     }
//
// Rules that keep coroutines sound: parameters by value, no captures in lambdas that are coroutines, every co_await in
// a statement of its own, and no braces in it. g++ 12 destroys what braces make there twice, so name the task first:
//
//     const auto moved = MoveTo({x, y});    // not: co_await MoveTo({x, y});
//     co_await moved;
template <class T = void>
class [[nodiscard]] Task {
public:
    struct promise_type;

    Task() = default;
    explicit Task(std::shared_ptr<TaskState<T>> state) : state_(std::move(state)) {}

    bool IsDone() const { return state_->Done(); }
    bool Succeeded() const { return state_->outcome == Outcome::Value; }
    bool IsFaulted() const { return state_->outcome == Outcome::Fault; }
    bool IsCancelled() const { return state_->outcome == Outcome::Cancelled; }
    explicit operator bool() const { return state_ != nullptr; }
    Resume ResumesWaiting() const { return state_->resume; }

    // The value of a task that is done; throws what it ended with otherwise.
    decltype(auto) Result() const {
        state_->ThrowUnlessValue();
        if constexpr (!std::is_void_v<T>) return (*state_->value);
    }

    // Calls back when the task is done, whatever the outcome; at once if it is.
    void Then(std::function<void()> continuation) const { state_->Then(std::move(continuation)); }

    // Lets the task run on by itself. Its error, if any, goes to the fault hook.
    void Forget() && { state_.reset(); }

    auto operator co_await() const {
        struct Awaiter {
            std::shared_ptr<TaskState<T>> state;
            bool await_ready() const noexcept { return state->Done(); }
            void await_suspend(std::coroutine_handle<> handle) {
                state->Then([handle, ended = state.get()] {
                    if (ended->resume == Resume::AfterPhase && ended->outcome != Outcome::Cancelled)
                        ResumeLater(handle);
                    else
                        handle.resume();
                });
            }
            T await_resume() {
                state->ThrowUnlessValue();
                if constexpr (!std::is_void_v<T>) {
                    // Others may still read the value, unless it can only be moved.
                    if constexpr (std::is_copy_constructible_v<T>) {
                        if (state.use_count() > 1) return *state->value;
                    }
                    return std::move(*state->value);
                }
            }
        };
        return Awaiter{state_};
    }

private:
    std::shared_ptr<TaskState<T>> state_;
};

// What the compiler needs to turn a function into a Task.
template <class T>
struct TaskPromiseBase {
    std::shared_ptr<TaskState<T>> state = std::make_shared<TaskState<T>>();

    Task<T> get_return_object() { return Task<T>(state); }
    std::suspend_never initial_suspend() noexcept { return {}; }

    // The coroutine's own objects are gone before those who wait for it go on.
    auto final_suspend() noexcept {
        struct Finish {
            bool await_ready() noexcept { return false; }
            void await_suspend(std::coroutine_handle<typename Task<T>::promise_type> handle) noexcept {
                const auto finished = std::move(handle.promise().state);
                handle.destroy();
                finished->Finish();
            }
            void await_resume() noexcept {}
        };
        return Finish{};
    }
    void unhandled_exception() { state->SetCurrentException(); }
};

template <class T>
struct Task<T>::promise_type : TaskPromiseBase<T> {
    template <std::convertible_to<T> U = T>
    void return_value(U&& value) {
        this->state->value.emplace(std::forward<U>(value));
        this->state->outcome = Outcome::Value;
    }
};
template <>
struct Task<void>::promise_type : TaskPromiseBase<void> {
    void return_void() { this->state->outcome = Outcome::Value; }
};

// A task that is completed by hand: by an answer from the network, a button, a timer. The first outcome wins; later
// ones are refused. Unless asked otherwise, coroutines that wait for a value go on when the current phase of the frame
// ends, so whoever completes it may be in the middle of something. A cancellation ends them within the call, while what
// they use is still there. Dropping the last copy of the source cancels the task, so nobody waits for something that
// can't come.
template <class T = void>
class CompletionSource {
public:
    CompletionSource() : CompletionSource(Resume::AfterPhase) {}
    explicit CompletionSource(Resume resume) : end_(std::make_shared<End>()) { end_->state->resume = resume; }

    engine::Task<T> Task() const { return engine::Task<T>(end_->state); }
    bool IsDone() const { return end_->state->Done(); }

    template <class... U>
    bool SetValue(U&&... value) const {
        if (IsDone()) return false;
        if constexpr (!std::is_void_v<T>) end_->state->value.emplace(std::forward<U>(value)...);
        return end_->state->End(Outcome::Value);
    }
    bool SetFault(std::exception_ptr fault) const {
        if (IsDone()) return false;
        end_->state->fault = std::move(fault);
        return end_->state->End(Outcome::Fault);
    }
    bool SetCancelled() const { return !IsDone() && end_->state->End(Outcome::Cancelled); }

private:
    struct End {
        std::shared_ptr<TaskState<T>> state = std::make_shared<TaskState<T>>();
        ~End() {
            if (!state->Done()) state->End(Outcome::Cancelled);
        }
    };

    std::shared_ptr<End> end_;
};

// Tasks that are done already.
inline Task<> DoneTask() {
    CompletionSource<> source;
    source.SetValue();
    return source.Task();
}
template <class T>
Task<std::decay_t<T>> DoneTask(T&& value) {
    CompletionSource<std::decay_t<T>> source;
    source.SetValue(std::forward<T>(value));
    return source.Task();
}

// Waits for all; the first fault or cancellation ends the wait at once.
Task<> WhenAll(std::vector<Task<>> tasks);

// Waits for the task, but no longer than the token lives.
template <class T>
Task<T> WithToken(Task<T> task, CancellationToken token) {
    CompletionSource<T> source(task.ResumesWaiting());
    const Subscription cancelled = token.OnCancel([source] { source.SetCancelled(); });
    task.Then([source, task] {
        if (task.IsCancelled()) {
            source.SetCancelled();
            return;
        }
        try {
            if constexpr (std::is_void_v<T>) {
                task.Result();
                source.SetValue();
            } else {
                source.SetValue(task.Result());
            }
        } catch (...) {
            source.SetFault(std::current_exception());
        }
    });
    Task<T> first = source.Task();
    if constexpr (std::is_void_v<T>) {
        co_await first;
        token.ThrowIfCancelled();
    } else {
        T value = co_await first;
        token.ThrowIfCancelled();
        co_return value;
    }
}

}  // namespace engine
