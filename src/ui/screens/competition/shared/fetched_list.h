#pragma once

#include <functional>

#include "engine/ui/canvas.h"
#include "ui/components/display/state_view.h"
#include "ui/components/lists/list_row.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/framework/controller.h"
#include "ui/framework/popups/popup_shower.h"

namespace ui {

// A list whose rows come from the server: it is hidden while they are on their way, and then fades in.
class FetchedList final : public Widget {
public:
    Ref<CanvasGroup> group;
    Ref<ScrollerGrid> rows;
    Ref<StateView> state;

    template <class Row, class Fill>
    void Show(std::size_t count, Fill fill) {
        group->Owner().SetActive(true);
        rows->Setup<Row>(count, std::move(fill));
        state->ShowIfEmpty(count == 0);
        FadeIn(*group);
    }
    void Hide();

    static void FadeIn(CanvasGroup& group);
};

// Shows that it is loading, until the token is cancelled.
FeedbackFunc LoadingFeedback(StateView& state);
// For what is on its way to places that are seen already: `show` switches them over, and back.
FeedbackFunc LoadingFeedback(std::function<void(bool isLoading)> show);

// As Controller::CallOrClose, but the player may leave meanwhile.
template <class T>
Task<T> FetchOrClose(Controller& screen, FeedbackFunc loading, Task<metagame::Result<T>> call,
                     std::string errorMessage) {
    const CancellationToken dismissed = screen.DismissCancellationToken();
    const auto waiting = WithFeedback(WithToken(std::move(call), dismissed), false, std::move(loading));
    metagame::Result<T> result = co_await waiting;
    dismissed.ThrowIfCancelled();
    if (result) co_return std::move(result.Data);
    const Task<> told = screen.Popups().ShowErrorPopup(errorMessage, dismissed);
    co_await told;
    dismissed.ThrowIfCancelled();
    screen.Close();
    throw TaskCancelled();
}
template <class T>
Task<T> FetchOrClose(Controller& screen, StateView& state, Task<metagame::Result<T>> call, std::string errorMessage) {
    return FetchOrClose(screen, LoadingFeedback(state), std::move(call), std::move(errorMessage));
}

}  // namespace ui
