// What the player can do during a battle: speed, auto play, skip, giving up, choosing buffs.

#include "analytics/catalogue/analytics_wrapper.h"
#include "battle/presentation/match/match_controller.h"
#include "battle/presentation/match/time_manager.h"
#include "engine/device/device.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/storage/local_persistence_player.h"
#include "ui/components/sound.h"
#include "ui/framework/popups/generic_popup.h"
#include "ui/framework/popups/screens.h"
#include "ui/framework/screen.h"
#include "ui/screens/battle/screen/gameplay_view_controller.h"
#include "ui/screens/battle/screen/give_up_popup.h"

namespace ui {

using analytics::AnalyticsWrapper;
using battle::TimeManager;

// The buttons belong to the view and outlive a single match, so this runs once from Construct, and
// each handler checks for itself whether a battle is being played.
void GameplayViewController::BindControls() {
    OnClick(view_->timeScaleButton, [this] { TimeScaleButtonClicked("2x"); });
    OnClick(view_->timeScale4xButton, [this] { TimeScaleButtonClicked("4x"); });
    OnClick(view_->autoPlayButton, &GameplayViewController::AutoPlayClicked);
    OnClick(view_->skipButton, &GameplayViewController::SkipMatchClicked);
    OnClick(view_->quitButton, &GameplayViewController::PresentGiveUpPopup);
    Platform& platform = Device::Current().Platform();
    Listen(platform.FocusChanged, &GameplayViewController::HandleStatusChanged);
    // Paused carries the opposite sense of FocusChanged, hence the negation. Both end in
    // HandleStatusChanged, which keeps time spent away from the game out of the reported duration.
    Listen(platform.Paused, [this](bool paused) { HandleStatusChanged(!paused); });
}

void GameplayViewController::Alert(std::string_view message) {
    if (HasContext()) Tips().ShowAlertMessageTip(std::string(message));
}

// The two buttons treat a lock differently. A locked 2x stays on screen and its press explains
// what opens it, while a locked 4x is not shown at all.
void GameplayViewController::UpdateTimeScaleButtonsState() {
    const bool shown = rules_.SpeedButtons;
    GameplayView::ShowButton(*view_->timeScaleButton, shown, rules_.Speed2x.IsOpen, TimeManager::IsLabelActive("2x"));
    GameplayView::ShowButton(*view_->timeScale4xButton, shown && rules_.Speed4x.IsOpen, true,
                             TimeManager::IsLabelActive("4x"));
}

void GameplayViewController::TimeScaleButtonClicked(std::string_view label) {
    const BattleRules::Feature& feature = label == "4x" ? rules_.Speed4x : rules_.Speed2x;
    if (!feature.IsOpen) {
        Alert(feature.LockText);
    } else if (IsPlaying()) {
        // Both active labels are read before the speed is set, since the outcome depends on the
        // present one. The buttons are refreshed last because they read the label that has just
        // been set.
        const SpeedChange change =
            ChangeSpeed(label, TimeManager::IsLabelActive("2x"), TimeManager::IsLabelActive("4x"));
        Alert(change.Tip);
        TimeManager::SetTimescaleByLabel(change.Label);
        UpdateTimeScaleButtonsState();
    }
    // Every press is reported, even when locked or after the end of the match. A locked speed is
    // told apart by -1, otherwise the scale now in force is sent.
    AnalyticsWrapper::MatchTimeScale(MatchTypeName(), MatchId(), feature.IsOpen ? TimeManager::TimeScale() : -1.0f);
}

void GameplayViewController::AutoPlayClicked() {
    // The switch flips what the view shows, not what is remembered: in a duel SetupView turns auto
    // play on whatever the stored choice is, so the two can differ.
    const bool on = !view_->AutoPlayOn();
    Remembered().SetGameplayAutoPlayOn(on);
    view_->SetAutoPlayOn(on);
    AnalyticsWrapper::MatchAutoCast(MatchTypeName(), MatchId(), on);
    if (!on) return;
    // Whoever is ready shows it at once: a message would lie across the heroes' bands.
    bool isShown = false;
    // The handler from BindCards reacts to the moment a card fills. Cards that were full before
    // the switch have passed that moment, so they are clicked here.
    for (const auto& card : view_->homeHeroCards) {
        if (!card->IsEnergyFull()) continue;
        card->OnClick();
        isShown = true;
    }
    if (!isShown) Alert("auto_play_alert_message");
}

// It only counts who would like to skip.
void GameplayViewController::SkipMatchClicked() {
    if (!IsPlaying()) return;
    if (!rules_.Skip.IsOpen) Alert(rules_.Skip.LockText);
    AnalyticsWrapper::MatchSkip(MatchTypeName(), MatchId(), rules_.Skip.IsOpen);
}

void GameplayViewController::BackButtonImplementation() {
    if (rules_.BackKeyQuits) PresentGiveUpPopup().Forget();
}

Task<> GameplayViewController::PresentGiveUpPopup() {
    // The busy mark is held until this coroutine returns, so a second press or the back key cannot
    // open another popup while the question is open.
    const auto busy = BeBusy();
    if (!busy || !IsPlaying()) co_return;
    const auto report = [this](const char* action) {
        AnalyticsWrapper::MatchGiveUp(MatchTypeName(), MatchId(), action, Remembered().StartGauntletCounter());
    };
    report("open");
    const bool givesUp = co_await AskToGiveUp();
    // The match can be over by the time the answer arrives. OnMatchEnd then leads on from the
    // battle, so the answer is dropped and neither "giveUp" nor "cancel" is reported.
    if (!IsPlaying()) co_return;
    report(givesUp ? "giveUp" : "cancel");
    if (!givesUp) co_return;

    matchController_->EndMatch();
    PlaySound(foundation::EVENTS::STOP_MX_GAMEPLAY);
    PlaySound(foundation::EVENTS::STOP_MX_MATCH_END);
    TellEnd({.GaveUp = true, .MatchResult = {setup_.Match->MatchType, setup_.Match->MatchIndex, {}, {}}});
}

Task<bool> GameplayViewController::AskToGiveUp() {
    // The pause lives in the coroutine's frame: it begins before the popup is made and ends on
    // each way out, whether by an answer, a cancellation or an exception.
    const StandStill standStill(*this);
    if (!HasContext()) co_return co_await alone_.AskToGiveUp();
    const auto popup = co_await CreateGenericPopupViewController(Factory(), DismissCancellationToken());
    const bool costsPoints = Is(battle::MatchType::PvpArena | battle::MatchType::PvpLegends);
    SetupGiveUpPopup(
        *popup, [asked = popup.Get()](bool givesUp) { asked->Answer(givesUp); }, costsPoints);
    co_return co_await Ask(popup);
}

void GameplayViewController::OnWaitBuffSelection(int waveIndex, std::vector<battle::BuffData> buffs) {
    using base::ToText;
    // Entries with a negative index cannot be chosen. The filter and the check below come before
    // PauseMatch, because a pause without a choice on screen would have nothing to end it.
    std::erase_if(buffs, [](const battle::BuffData& buff) { return buff.Index < 0; });
    if (buffs.empty() || Is(battle::MatchType::Replay)) return;
    std::vector<std::string> told;
    for (const battle::BuffData& buff : buffs)
        told.insert(told.end(),
                    {ToText(buff.EffectType), ToText(buff.RarityType), ToText(buff.TargetType), buff.TargetKey});
    // Each buff adds four texts and the report takes exactly twelve, so three buffs fit. Two buffs
    // give eight texts and four empty ones; a fourth buff would be cut off. Without the resize the
    // indices below could run past the end.
    told.resize(12);
    AnalyticsWrapper::MatchBuffsSelection(MatchTypeName(), MatchId(), waveIndex, told[0], told[1], told[2], told[3],
                                          told[4], told[5], told[6], told[7], told[8], told[9], told[10], told[11]);

    // Waves are counted on across stages, from one. With 10 waves per stage, stage 3 and waveIndex
    // 4, this shows 4 + 10 * 2 + 1 = 25. Stages 0 and 1 both add nothing.
    const std::string wave = foundation::Localize(
        "wave_n", waveIndex + rules_.WavesPerStage * std::max(0, setup_.StageConfig.Stage - 1) + 1);
    view_->stageLabel->SetText(wave);
    PauseMatch();
    // This undoes the PauseMatch above, so it must run once for each choice shown. It also clears
    // the highlight, which OnSelected may have left on the cards.
    const auto confirm = [this, waveIndex, wave](const battle::BuffData& buff) {
        ResumeMatch();
        matchController_->InputBuffSelection(buff.Index, buff.TargetKey);
        HighlightCards(nullptr);
        AnalyticsWrapper::MatchBuffsConfirm(MatchTypeName(), MatchId(), waveIndex, ToText(buff.EffectType),
                                            ToText(buff.RarityType), ToText(buff.TargetType), buff.TargetKey,
                                            Remembered().GauntletAutoSelectOn());
        view_->NextWaveFeedback(wave);
    };
    // The buffs are moved into the view here, so anything that reads them, such as the report
    // above, has to come earlier.
    view_->buffsView->Show({.Buffs = std::move(buffs),
                            .IsFirstWave = waveIndex == 0,
                            .CanShowAutoSelect = rules_.AutoSelectBuffs,
                            .IsAutoSelectOn = Remembered().GauntletAutoSelectOn(),
                            .AutoSelectSeconds = rules_.AutoSelectBuffSeconds,
                            .OnSelected = Guard([this](const battle::BuffData& buff) { HighlightCards(&buff); }),
                            .OnConfirm = Guard(confirm),
                            .OnAutoSelectChanged = Guard([this](bool on, const char* reason) {
                                Remembered().SetGauntletAutoSelectOn(on);
                                AnalyticsWrapper::MatchBuffsAutoSelect(MatchTypeName(), MatchId(), on, reason);
                            })});
}

// Null clears the highlight on all home cards. The lambda dereferences buff without a check, which
// holds because the test of buff stands before its call; empty cards are skipped in the same way.
void GameplayViewController::HighlightCards(const battle::BuffData* buff) {
    const auto isMeant = [buff](const battle::MatchHero& hero) {
        switch (buff->TargetType) {
            case battle::BuffTargetType::Faction:
                return hero.Faction == buff->TargetKey;
            case battle::BuffTargetType::Class:
                return hero.Class == buff->TargetKey;
            case battle::BuffTargetType::Type:
                return hero.HeroType == buff->TargetKey;
            default:
                return true;
        }
    };
    for (const auto& card : view_->homeHeroCards) card->Highlight(buff && card->Hero() && isMeant(*card->Hero()));
}

// Pauses nest: the give-up question can come up during a buff choice. Only the step from 0 to 1
// reaches the controller, and only the step back to 0 resumes, so closing the popup leaves the
// choice paused.
void GameplayViewController::PauseMatch() {
    if (pauses_++ == 0) matchController_->PauseMatch();
}

void GameplayViewController::ResumeMatch() {
    if (--pauses_ == 0) matchController_->ResumeMatch();
}

// Adds up the seconds played, with a negative matchLastTime_ meaning that the clock stands.
// Started at 100, stopped at 130, started at 150 and stopped at 160, it gives 30 + 10 = 40. A
// repeated call does no harm: it books the time so far, or nothing if stopped.
void GameplayViewController::HandleStatusChanged(bool running) {
    const double now = FrameLoop::Current().RealTime();
    if (matchLastTime_ >= 0) matchDuration_ += now - matchLastTime_;
    matchLastTime_ = running ? now : -1;
}

// The controller is remembered so that the destructor can tell whether the match it paused is
// still the screen's match.
GameplayViewController::StandStill::StandStill(GameplayViewController& screen)
    : screen_(screen), paused_(screen.matchController_) {
    screen_.PauseMatch();
    TimeManager::Pause();
    screen_.HandleStatusChanged(false);
}

// Does nothing if the match was released or replaced meanwhile. Resuming then would take a pause
// off the count of another match, or reach a controller that is gone.
GameplayViewController::StandStill::~StandStill() {
    // The release of a match has ended all its pauses.
    if (!paused_ || paused_ != screen_.matchController_) return;
    screen_.ResumeMatch();
    TimeManager::Resume();
    screen_.HandleStatusChanged(true);
}

}  // namespace ui
