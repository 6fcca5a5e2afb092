/*
 * Turns stray taps into a growing list of messages and drags into camera movement, counting both.
 * Until Setup gives it a camera it ignores them. Each tap shows one message more, up to the number
 * there are, and starts the wait before fading anew.
 */
#include "ui/screens/battle/view/gameplay_background_view.h"

#include "battle/presentation/camera/gameplay_camera_controller.h"
#include "battle/presentation/match/time_manager.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "foundation/audio/audio_manager.h"
#include "ui/components/sound.h"

namespace ui {

ELEMENT(GameplayBackgroundView, Widget, errorMessages)

void GameplayBackgroundView::Setup(battle::IGameplayCameraController& camera) {
    camera_ = &camera;
    fade_ = {};
    ShowMessages(0);
}

void GameplayBackgroundView::ShowMessages(std::size_t count) {
    currentShowing_ = std::min(count, errorMessages.size());
    for (std::size_t i = 0; i < errorMessages.size(); ++i) {
        errorMessages[i]->SetVisible(i < count);
        // A fade cut short by another tap may have left a message half transparent.
        errorMessages[i]->SetAlpha(1);
    }
}

void GameplayBackgroundView::OnPointerClick(const PointerEvent&) {
    if (!camera_) return;
    PlaySound(foundation::EVENTS::PLAY_SFX_UI_MAIN_TAP_ERROR);
    ++clickCount_;
    ShowMessages(currentShowing_ + 1);
    Sequence fade(*this);
    fade.Interval(4);
    // Fades from the last message to the first, one after another: with two shown, all are gone
    // after 4 + 0.5 + 0.5 = 5 seconds.
    for (std::size_t i = currentShowing_; i-- > 0;) fade.Append(FadeTo(*errorMessages[i], 0, 0.5f));
    fade_ = fade.Call([this] { ShowMessages(0); }).Unscaled();
}

void GameplayBackgroundView::OnBeginDrag(const PointerEvent&) {
    if (camera_) camera_->BeginDrag(0.1f * battle::TimeManager::TimeScale());
}

void GameplayBackgroundView::OnDrag(const PointerEvent& event) {
    // Negative, so the camera moves against the finger and the field seems to follow it; vertical
    // movement goes to the z axis.
    if (camera_) camera_->Drag({-0.01f * event.delta.x, 0, -0.01f * event.delta.y});
}

void GameplayBackgroundView::OnEndDrag(const PointerEvent&) {
    if (!camera_) return;
    camera_->EndDrag(0.05f * battle::TimeManager::TimeScale());
    ++dragCount_;
}

}  // namespace ui
