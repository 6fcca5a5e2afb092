/*
 * Carries a cancellation from a source to its tokens through one shared state, a flag and a list
 * of handlers. The flag is set before the handlers run, so a handler finds its token already
 * cancelled. A linked source subscribes to other tokens and does the same to its own state.
 */
#include "engine/core/cancellation.h"

namespace engine {

CancellationToken CancellationToken::Cancelled() {
    static const auto cancelled = [] {
        auto state = std::make_shared<State>();
        state->cancelled = true;
        return state;
    }();
    return CancellationToken(cancelled);
}

Subscription CancellationToken::OnCancel(std::function<void()> handler) const {
    if (!state_) return {};
    if (state_->cancelled) {
        handler();
        return {};
    }
    return state_->listeners.Subscribe(std::move(handler));
}

CancellationSource::CancellationSource(std::initializer_list<CancellationToken> linked) : CancellationSource() {
    for (const auto& token : linked) {
        // Captures the state and not this, so the link still works after the source is moved.
        links_.push_back(token.OnCancel([state = std::weak_ptr(state_)] {
            const auto held = state.lock();
            if (!held || held->cancelled) return;
            held->cancelled = true;
            held->listeners.RaiseGuarded("cancellation");
        }));
    }
}

CancellationSource& CancellationSource::operator=(CancellationSource&& other) noexcept {
    if (this != &other) {
        // Overwriting state_ alone would never tell the tokens of the old state.
        Cancel();
        state_ = std::move(other.state_);
        links_ = std::move(other.links_);
    }
    return *this;
}

void CancellationSource::Cancel() {
    if (!state_ || state_->cancelled) return;
    const auto state = state_;  // a handler may destroy this source
    state->cancelled = true;
    state->listeners.RaiseGuarded("cancellation");
    state->listeners.Clear();
}

}  // namespace engine
