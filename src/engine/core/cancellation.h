#pragma once

#include <exception>
#include <functional>
#include <initializer_list>
#include <memory>
#include <vector>

#include "engine/core/event.h"

namespace engine {

// What an awaiting coroutine sees when the awaited work was cancelled. Left uncaught, it ends the coroutine silently.
struct TaskCancelled : std::exception {
    const char* what() const noexcept override { return "cancelled"; }
};

// Tells work that its result is no longer wanted. A default token never is cancelled.
class CancellationToken {
public:
    CancellationToken() = default;
    // A token that is cancelled from the start: what a missing source gives.
    static CancellationToken Cancelled();

    bool IsCancelled() const { return state_ && state_->cancelled; }
    void ThrowIfCancelled() const {
        if (IsCancelled()) throw TaskCancelled();
    }
    // Calls the handler when the source is cancelled; at once, within this call, if it already is.
    Subscription OnCancel(std::function<void()> handler) const;

private:
    friend class CancellationSource;
    struct State {
        bool cancelled = false;
        Event<> listeners;
    };
    explicit CancellationToken(std::shared_ptr<State> state) : state_(std::move(state)) {}

    std::shared_ptr<State> state_;
};

// Owns the decision to cancel. Dropping the source cancels, so that work linked to a screen or a node ends with it.
class CancellationSource {
public:
    CancellationSource() : state_(std::make_shared<CancellationToken::State>()) {}
    // Also cancelled as soon as any of these tokens is.
    explicit CancellationSource(std::initializer_list<CancellationToken> linked);
    CancellationSource(CancellationSource&&) = default;
    CancellationSource& operator=(CancellationSource&& other) noexcept;
    ~CancellationSource() { Cancel(); }

    // Runs the tokens' handlers before it returns; later calls do nothing.
    void Cancel();
    bool IsCancelled() const { return !state_ || state_->cancelled; }
    CancellationToken Token() const { return state_ ? CancellationToken(state_) : CancellationToken::Cancelled(); }

private:
    std::shared_ptr<CancellationToken::State> state_;
    std::vector<Subscription> links_;
};

}  // namespace engine
