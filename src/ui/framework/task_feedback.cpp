#include "ui/framework/task_feedback.h"

#include "ui/framework/popups/popup_shower.h"

namespace ui {

namespace {

// By then the feedback covers the screen, and what it offers to a player who has waited enough must take touches.
constexpr double LongestBlock = 5;

Task<> GiveFeedbackLater(double seconds, FeedbackFunc feedback, InputBlock block, CancellationToken finished) {
    const Subscription unblocking = finished.OnCancel([&block] { block.Release(); });
    co_await Delay(seconds, finished);
    feedback(finished).Forget();
    co_await RealDelay(LongestBlock, finished);
    block.Release();
}

}  // namespace

FeedbackScope::FeedbackScope(int millisecondsDelay, bool blockTouches, FeedbackFunc feedback) {
    if (!blockTouches) block_.Release();
    if (!feedback) return;
    GiveFeedbackLater(millisecondsDelay / 1000.0, std::move(feedback), std::move(block_), finished_.Token()).Forget();
}

FeedbackFunc LoadingFeedback(PopupShower& popupShower) {
    return [&popupShower, life = popupShower.LifeToken()](CancellationToken finished) {
        life.ThrowIfCancelled();
        return popupShower.ShowLoadingPopup(std::move(finished));
    };
}

}  // namespace ui
