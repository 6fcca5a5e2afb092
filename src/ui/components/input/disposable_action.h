#pragma once

#include <functional>
#include <utility>

#include "engine/core/cancellation.h"

namespace ui {

using namespace engine;

// Undoes something when a scope ends, however it ends, unless the screen that it was done to is gone by then.
class [[nodiscard]] DisposableAction {
public:
    DisposableAction(CancellationToken token, std::function<void()> action)
        : action_(std::move(action)), token_(std::move(token)) {}
    DisposableAction(DisposableAction&& other) noexcept
        : action_(std::exchange(other.action_, {})), token_(std::move(other.token_)) {}
    ~DisposableAction() { Dispose(); }

    // Before the scope's end. Harmless when done twice.
    void Dispose() {
        const auto action = std::exchange(action_, {});
        if (action && !token_.IsCancelled()) action();
    }

private:
    std::function<void()> action_;
    CancellationToken token_;
};

}  // namespace ui
