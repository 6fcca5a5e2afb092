/*
 * Drives the battle overlay: timer, wave and boss announcements, damage vignette, ultimate bands
 * and the curtain between matches. Callers push values in through its methods, while its own
 * update and fixed step are passed on as events. Setup and Release frame a match, and Release also
 * takes back the bands that are still in use.
 */
#include "ui/screens/battle/view/gameplay_view.h"

#include <fmt/format.h>

#include "engine/core/frame_loop.h"
#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"

namespace ui {

ELEMENT(GameplayView, CanvasView, tags, homeHeroCards, visitorHeroCards, homeRoot, visitorRoot, bossWarning, stageLabel,
        waveCountLabel, waveLabel, timerLabel, autoPlayButton, timeScaleButton, timeScale4xButton, quitButton,
        skipButton, buffsView, backgroundView, shooterJoystick, shooterProgressBar, ultimateBands, damageVignette,
        fieldArea, overlayCanvasGroup, matchSequenceList)

namespace {

constexpr float SequenceFadeSeconds = 0.25f;

// Comes up, stays a moment, and goes.
void Announce(Node& node) {
    // Tweens left from an earlier announcement would go on scaling the node and switch it off in
    // the middle of this one.
    KillTweens(node);
    node.SetActive(true);
    node.SetScale({0.6f, 0.6f, 1});
    Sequence(node)
        .Append(ScaleTo(node, 1, 0.25f).Ease(Ease::OutBack))
        .Interval(0.9f)
        .Append(ScaleTo(node, 0, 0.2f).Ease(Ease::InBack))
        .Call([&node] { node.SetActive(false); })
        .Unscaled();
}

}  // namespace

void GameplayView::Setup(WorldCamera& gameplayCamera, std::string_view stageTitle) {
    tags->Setup(gameplayCamera);
    damageVignette->SetAlpha(0);
    // The title of a duel names a club.
    stageLabel->SetPlayerText(stageTitle);
    waveCountLabel->SetText("");
    framerateMonitor_.Run();
}

void GameplayView::Release() {
    tags->Release();
    buffsView->Hide();
    // Has to fall to zero together with the hiding of the bands, as it is the index of the next
    // free one.
    shownUltimates_ = 0;
    for (const auto& band : ultimateBands) band->SetVisible(false);
    bossWarning->SetVisible(false);
}

void GameplayView::SetTimerLabel(int seconds) {
    seconds = std::max(0, seconds);
    // The clamped value is never negative, so the initial -1 makes the first call write the label.
    // After that the text is formatted just when the second changes: 125 gives 02:05.
    if (std::exchange(matchTimer_, seconds) != seconds)
        timerLabel->SetText(fmt::format("{:02}:{:02}", seconds / 60, seconds % 60));
}

void GameplayView::ShowButton(SmartButton& button, bool isVisible, bool isEnabled, bool isActive) {
    button.SetVisible(isVisible);
    button.SetType(isEnabled ? ButtonType::GameplaySquared : ButtonType::GameplaySquaredDisabled);
    button.SetSelected(isActive);
}

void GameplayView::TakeBarrierDamage(bool hasShield) {
    constexpr float Intensity = 0.35f, PulseSeconds = 0.3f;
    // A shield takes the hit, so the screen doesn't flash.
    if (hasShield) return;
    damagePulse_ = Sequence(*this)
                       .Append(FadeTo(*damageVignette, Intensity, PulseSeconds / 2).Ease(Ease::InSine))
                       .Append(FadeTo(*damageVignette, 0, PulseSeconds / 2).Ease(Ease::OutSine));
}

void GameplayView::NextWaveFeedback(std::string_view title) {
    waveLabel->SetText(title);
    Announce(waveLabel->Owner());
}

void GameplayView::BossIncomingFeedback() {
    // A wave title that is still up makes way for the warning.
    waveLabel->SetVisible(false);
    bossWarning->OpenFor(1.3f);
}

void GameplayView::ShowUltimate(const battle::MatchHero& hero) {
    // Bands are handed out from the front, and shownUltimates_ counts those in use. With three
    // bands, a fourth hero at the same moment is left out. EndUltimates closes them from the last
    // to the first and so frees them for the next cast.
    if (shownUltimates_ < ultimateBands.size()) ultimateBands[shownUltimates_++]->Show(hero);
}

void GameplayView::EndUltimates() {
    while (shownUltimates_ > 0) ultimateBands[--shownUltimates_]->Close();
}

Task<> GameplayView::NextMatchSequenceIn(const MatchSequenceList::Scores& scores, CancellationToken token) {
    matchSequenceList->Setup(scores);
    overlayCanvasGroup->SetVisible(true);
    // Starts from clear, whatever alpha the group had before. The list is already filled by then,
    // so the fade shows the new scores.
    overlayCanvasGroup->SetAlpha(0);
    return FadeTo(*overlayCanvasGroup, 1, SequenceFadeSeconds).Unscaled().WaitForCompletion(std::move(token));
}

Task<> GameplayView::NextMatchSequenceOut(CancellationToken token) {
    // The group is hidden at the end of the fade, not before, or the curtain would vanish at once.
    // Unscaled, like the fade in, so that the game's time scale doesn't stretch it.
    return FadeTo(*overlayCanvasGroup, 0, SequenceFadeSeconds)
        .Unscaled()
        .OnComplete([this] { overlayCanvasGroup->SetVisible(false); })
        .WaitForCompletion(std::move(token));
}

void GameplayView::OnUpdate() {
    framerateMonitor_.AddFrame(static_cast<double>(FrameLoop::Current().RealDeltaTime()));
    UpdateCallback.Raise();
}

void GameplayView::OnFixedStep() {
    // The base class takes its step before the listeners do.
    CanvasView::OnFixedStep();
    FixedUpdateCallback.Raise();
}

}  // namespace ui
