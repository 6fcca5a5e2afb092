#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/storage/local_persistence_player.h"
#include "ui/framework/factory/gameplay_setup.h"
#include "ui/framework/factory/screen_roles.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/battle/results/battle_results.h"
#include "ui/screens/battle/screen/battle_rules.h"
#include "ui/screens/battle/view/gameplay_view.h"
#include "ui/screens/onboarding/guide.h"

namespace battle {
class MatchController;
struct OnEnemyReceiveDamageEvent;
struct OnMatchEndEvent;
}  // namespace battle

namespace ui {

class BattleCameras;

// Plays a match on the screen, takes the player's inputs, reports the end, and goes on to the results or to the next
// match of a row. Its topics have a file each: events, controls, end, tutorial.
class GameplayViewController : public ViewControllerOf<GameplayView>,
                               public IGameplayScreen,
                               public IOnboardingViewController {
public:
    // A battle without a club has no stack of screens and no server: its owner stands in for them.
    struct Alone {
        std::function<Task<bool>()> AskToGiveUp;
        std::function<void(BattleResults)> ShowResults;
    };

    GameplayViewController(GameplayView& view, UIContext& context);
    GameplayViewController(GameplayView& view, Alone alone);
    ~GameplayViewController() override;

    // Loads the match; it starts when the screen is presented.
    virtual Task<> Setup(GameplaySetup setup);
    // Harmless when nothing is loaded.
    Task<> Release() override;
    // Null while nothing is loaded.
    battle::MatchController* MatchController() const { return matchController_.Get(); }
    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

protected:
    void PresentImplementation() override;
    void DismissImplementation() override;
    void FocusIn() override;
    void FocusOut(bool willDismiss) override;
    void BackButtonImplementation() override;
    virtual void OnEnemyReceiveDamage(const battle::OnEnemyReceiveDamageEvent& hit);

    bool Is(battle::MatchType bits) const;
    BattleCameras& Cameras() const;

    GameplaySetup setup_;
    BattleRules rules_;

private:
    // The match and the game's time stand still for as long as one of these lives.
    class StandStill;

    void Construct();
    void SetupView();
    void SetupCards(GameplayView::Cards& cards, battle::Team team);
    void StartMatch();
    bool IsPlaying() const;
    std::string MatchTypeName() const;
    std::string MatchId() const;
    // The player's, or that of whoever plays without a club.
    foundation::LocalPersistencePlayer& Remembered();

    // Events
    void BindEvents();
    void BindCards();
    void CastUltimate(const GameplayHeroCardView& card);
    void OnBossSpawned();
    void OnWaveDeployed(int index, int count);
    void OnUltimateSequenceState(bool active, std::int16_t heroId);
    void ShowHeroRange(GameplayHeroCardView& card, int slot);
    void HideHeroRange(GameplayHeroCardView& card);

    // Controls
    void BindControls();
    void UpdateTimeScaleButtonsState();
    void TimeScaleButtonClicked(std::string_view label);
    void AutoPlayClicked();
    void SkipMatchClicked();
    Task<> PresentGiveUpPopup();
    Task<bool> AskToGiveUp();
    void OnWaitBuffSelection(int waveIndex, std::vector<battle::BuffData> buffs);
    void HighlightCards(const battle::BuffData* buff);
    void Alert(std::string_view message);
    // Counted: the match goes on when the last reason to wait has gone.
    void PauseMatch();
    void ResumeMatch();
    // Keeps the time that the player has really spent playing.
    void HandleStatusChanged(bool running);

    // End
    void OnMatchEnd(const battle::OnMatchEndEvent& end);
    bool HasEarnedChest(const battle::OnMatchEndEvent& end) const;
    Task<> OnMatchEndAsync(battle::OnMatchEndEvent end);
    void SendMatchEnd(const battle::OnMatchEndEvent& end);
    Task<> PlayNewMatch(metagame::MatchResult result);
    Task<> PresentResultsViewController(metagame::MatchResult result, battle::OnMatchEndEvent end);
    void TellEnd(MatchEnd end);

    // Tutorial
    Task<> TeachFirstUltimate(Guide guide);
    Task<> RemindOfUltimate(Guide guide, int delayMs, int times);

    Alone alone_;
    foundation::LocalPersistencePlayer withoutClub_;
    Ref<Node> world_, range_;
    Ref<BattleCameras> cameras_;
    Ref<battle::MatchController> matchController_;
    int pauses_ = 0;
    double matchLastTime_ = -1, matchDuration_ = 0;
    bool bossIncomingDisplayed_ = false, hasTaughtUltimate_ = false;
};

class GameplayViewController::StandStill {
public:
    explicit StandStill(GameplayViewController& screen);
    StandStill(const StandStill&) = delete;
    StandStill& operator=(const StandStill&) = delete;
    ~StandStill();

private:
    GameplayViewController& screen_;
    Ref<battle::MatchController> paused_;
};

}  // namespace ui
