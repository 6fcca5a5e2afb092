/*
 * Keeps the look of the debug buttons in step with their state. A click raises its event first and
 * repaints afterwards, so a time scale that a listener sets during the event already shows in the
 * label.
 */
#include "ui/screens/battle/test/gameplay_debug_view.h"

#include <fmt/format.h>

#include "battle/presentation/match/time_manager.h"
#include "engine/views/element.h"

namespace ui {

ELEMENT(GameplayDebugView, CanvasView, content, playImage, toggleImage, timeScaleLabel, newMatchButton,
        debugMatchButton, quitButton, ToggleContent, OnPlayButtonClicked, OnTimeScaleButtonClicked)

void GameplayDebugView::Setup() {
    // The panel starts folded. Going through ToggleContent also dims the toggle image to an alpha
    // of 0.2.
    if (content->ActiveSelf()) ToggleContent();
    RefreshInfo();
}

void GameplayDebugView::RefreshInfo() {
    timeScaleLabel->SetText(fmt::format("x{}", battle::TimeManager::TimeScale()));
    playImage->SetColor(isPlaying_ ? Color{0, 1, 0, 1} : Color{1, 0, 0, 1});
}

void GameplayDebugView::ToggleContent() {
    content->SetActive(!content->ActiveSelf());
    toggleImage->SetColor({0.5f, 0.5f, 0.5f, content->ActiveSelf() ? 1 : 0.2f});
}

void GameplayDebugView::OnPlayButtonClicked() {
    isPlaying_ = !isPlaying_;
    PlayButtonClicked.Raise(isPlaying_);
    RefreshInfo();
}

void GameplayDebugView::OnTimeScaleButtonClicked() {
    TimeScaleButtonClicked.Raise();
    RefreshInfo();
}

}  // namespace ui
