#include "ui/framework/task_feedback.h"

#include "ui/framework/popups/popup_shower.h"

namespace ui {

namespace {

Task<> GiveFeedbackLater(double seconds, FeedbackFunc feedback, CancellationToken finished) {
    co_await Delay(seconds, finished);
    co_await feedback(finished);
}

}  // namespace

FeedbackScope::FeedbackScope(int millisecondsDelay, bool blockTouches, FeedbackFunc feedback) {
    if (!blockTouches) block_.Release();
    if (feedback) GiveFeedbackLater(millisecondsDelay / 1000.0, std::move(feedback), finished_.Token()).Forget();
}

FeedbackFunc LoadingFeedback(PopupShower& popupShower) {
    return [&popupShower, life = popupShower.LifeToken()](CancellationToken finished) {
        life.ThrowIfCancelled();
        return popupShower.ShowLoadingPopup(std::move(finished));
    };
}

}  // namespace ui
