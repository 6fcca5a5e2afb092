#include "ui/screens/competition/shared/fetched_list.h"

#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"

namespace ui {

ELEMENT(FetchedList, Widget, group, rows, state)

namespace {

Task<> ShowLoadingUntil(Ref<StateView> state, CancellationToken answered) {
    if (!state) co_return;
    state->ShowLoading();
    const CompletionSource<> hidden;
    const Subscription hiding = answered.OnCancel([state, hidden] {
        if (state) state->Hide();
        hidden.SetValue();
    });
    co_await hidden.Task();
}

}  // namespace

void FetchedList::Hide() {
    rows->Setup<Widget>(0, [](Widget&, int) {});
    state->Hide();
}

void FetchedList::FadeIn(CanvasGroup& group) {
    KillTweens(group);
    group.SetAlpha(0);
    FadeTo(group, 1, 0.3f);
}

FeedbackFunc LoadingFeedback(StateView& state) {
    return [shown = Ref<StateView>(&state)](CancellationToken answered) { return ShowLoadingUntil(shown, answered); };
}

}  // namespace ui
