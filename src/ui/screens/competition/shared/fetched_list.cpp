/*
 * Hides and fades a fetched list, and builds the feedback that marks a place as loading until a
 * token is cancelled.
 */
#include "ui/screens/competition/shared/fetched_list.h"

#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"

namespace ui {

ELEMENT(FetchedList, Widget, group, rows, state)

namespace {

Task<> ShowLoadingUntil(std::function<void(bool)> show, CancellationToken answered) {
    show(true);
    const CompletionSource<> hidden;
    // Cancelling is the signal that the answer is there: it switches the display back and lets the
    // wait below end. The subscription lives as long as this coroutine.
    const Subscription hiding = answered.OnCancel([show, hidden] {
        show(false);
        hidden.SetValue();
    });
    co_await hidden.Task();
}

}  // namespace

void FetchedList::Hide() {
    group->Owner().SetActive(false);
    state->Hide();
}

void FetchedList::FadeIn(CanvasGroup& group) {
    // An older fade still running would go on changing the alpha set below.
    KillTweens(group);
    group.SetAlpha(0);
    FadeTo(group, 1, 0.3f);
}

FeedbackFunc LoadingFeedback(std::function<void(bool isLoading)> show) {
    return [show = std::move(show)](CancellationToken answered) { return ShowLoadingUntil(show, answered); };
}

FeedbackFunc LoadingFeedback(StateView& state) {
    // The view is checked at each call, as the answer may come when it is gone.
    return LoadingFeedback([shown = Ref<StateView>(&state)](bool isLoading) {
        if (shown) shown->SetState(isLoading ? StateView::State::Loading : StateView::State::None);
    });
}

}  // namespace ui
