#pragma once

#include <string_view>
#include <vector>

#include "ui/components/buttons/smart_button.h"
#include "ui/framework/view.h"
#include "ui/screens/battle/view/battle_tags.h"
#include "ui/screens/battle/view/gameplay_background_view.h"
#include "ui/screens/battle/view/gameplay_buffs_view.h"
#include "ui/screens/battle/view/gameplay_framerate_monitor.h"
#include "ui/screens/battle/view/gameplay_hero_card_view.h"
#include "ui/screens/battle/view/gameplay_shooter_joystick.h"
#include "ui/screens/battle/view/gameplay_shooter_progress_bar_view.h"
#include "ui/screens/battle/view/match_sequence_list.h"
#include "ui/screens/battle/view/ultimate_band.h"

namespace ui {

// All that lies above the field during a battle. It shows what it is told, and decides nothing.
class GameplayView final : public CanvasView {
public:
    using Cards = std::vector<Ref<GameplayHeroCardView>>;

    Ref<BattleTags> tags;
    Cards homeHeroCards, visitorHeroCards;
    Ref<Node> homeRoot, visitorRoot;
    Ref<foundation::SmartText> stageLabel, waveCountLabel, waveLabel;
    Ref<Label> timerLabel;
    Ref<SmartButton> autoPlayButton, timeScaleButton, timeScale4xButton, quitButton, skipButton;
    Ref<GameplayBuffsView> buffsView;
    Ref<GameplayBackgroundView> backgroundView;
    Ref<GameplayShooterJoystick> shooterJoystick;
    Ref<GameplayShooterProgressBarView> shooterProgressBar;
    std::vector<Ref<UltimateBand>> ultimateBands;
    Ref<Band> bossWarning;
    Ref<Picture> damageVignette;
    Ref<Widget> fieldArea;  // between the bar and the cards
    Ref<CanvasGroup> overlayCanvasGroup;
    Ref<MatchSequenceList> matchSequenceList;

    Event<> UpdateCallback, FixedUpdateCallback;

    // For each match.
    void Setup(WorldCamera& gameplayCamera, std::string_view stageTitle);
    void Release();

    void SetTimerLabel(int seconds);
    int MatchTimer() const { return matchTimer_; }
    void SetAutoPlayOn(bool on) { autoPlayButton->SetSelected(autoPlayOn_ = on); }
    bool AutoPlayOn() const { return autoPlayOn_; }
    // A locked button still answers, to say what opens it.
    static void ShowButton(SmartButton& button, bool isVisible, bool isEnabled = true, bool isActive = false);

    void TakeBarrierDamage(bool hasShield);
    void NextWaveFeedback(std::string_view title);
    void BossIncomingFeedback();
    // Heroes who cast in the same moment are shown together, and end together.
    void ShowUltimate(const battle::MatchHero& hero);
    void EndUltimates();
    // The curtain between two battles of a row.
    Task<> NextMatchSequenceIn(const MatchSequenceList::Scores& scores, CancellationToken token);
    Task<> NextMatchSequenceOut(CancellationToken token);
    int StopFramerateMonitor() { return framerateMonitor_.Stop(); }

    void OnUpdate() override;
    void OnFixedStep() override;

private:
    GameplayFramerateMonitor framerateMonitor_;
    OwnedTween damagePulse_;
    int matchTimer_ = -1;
    std::size_t shownUltimates_ = 0;
    bool autoPlayOn_ = false;
};

}  // namespace ui
