#pragma once

#include <functional>

#include "engine/core/frame_loop.h"
#include "engine/ui/pointer.h"
#include "ui/framework/forward.h"

namespace ui {

// No touch reaches any screen for as long as one of these lives.
using InputBlock = TouchBlock;

// Shows that something is being waited for, until the token is cancelled.
using FeedbackFunc = std::function<Task<>(CancellationToken)>;
// Answers that come sooner show nothing.
inline constexpr int FeedbackDelayMilliseconds = 600;

// The time in which the player waits for something.
class [[nodiscard]] FeedbackScope {
public:
    FeedbackScope(int millisecondsDelay, bool blockTouches, FeedbackFunc feedback);

private:
    InputBlock block_;
    CancellationSource finished_;
};

// The loading popup as feedback.
FeedbackFunc LoadingFeedback(PopupShower& popupShower);

// All of these end as their task does.
template <class T>
Task<T> WithFeedback(Task<T> task, int millisecondsDelay, bool blockTouches, FeedbackFunc feedback) {
    const FeedbackScope scope(millisecondsDelay, blockTouches, std::move(feedback));
    co_return co_await task;
}
template <class T>
Task<T> WithFeedback(Task<T> task, bool blockTouches, FeedbackFunc feedback) {
    return WithFeedback(std::move(task), FeedbackDelayMilliseconds, blockTouches, std::move(feedback));
}
template <class T>
Task<T> WithLoadingFeedback(Task<T> task, PopupShower& popupShower) {
    return WithFeedback(std::move(task), true, LoadingFeedback(popupShower));
}
template <class T>
Task<T> WithBlockTouches(Task<T> task, int waitFramesToUnblockTouches = 0) {
    const InputBlock block;
    if constexpr (std::is_void_v<T>) {
        co_await task;
        co_await Frames(waitFramesToUnblockTouches);
    } else {
        T value = co_await task;
        co_await Frames(waitFramesToUnblockTouches);
        co_return value;
    }
}

}  // namespace ui
