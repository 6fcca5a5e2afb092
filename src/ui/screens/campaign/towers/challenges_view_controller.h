#pragma once

#include "metagame/progression/stages/metagame_stages_config.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/campaign/towers/challenge_item.h"
#include "ui/screens/onboarding/guide.h"

namespace ui {

class ChallengesView final : public CanvasView {
public:
    Ref<foundation::SmartText> headerText, challengesCounterText;
    Ref<Picture> darkHeader;
    Ref<AssetSpriteHandler> factionIcon;
    Ref<SmartButton> infoButton;
    Ref<BasicButton> challengesCounterButton;
    Ref<ScrollerGrid> scroller;
    float crownHeight = 0, floorHeight = 0;

    void Setup(const TowerLook& tower);
};

// The floors of one tower from the top down: two in the fog, the one to fight on, and all that are cleared.
class ChallengesViewController final : public ViewControllerOf<ChallengesView>, public IOnboardingViewController {
public:
    ChallengesViewController(ChallengesView& view, UIContext& context);

    // Once, before it is pushed. Throws for a mode that is no tower.
    void Setup(battle::MatchType matchType);
    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

private:
    void FocusIn() override;

    Task<> SetupView();
    void LoadScrollerData();
    void FillFloor(ChallengeItem& item, int floor, ChallengeItem::Status status) const;
    Task<> AnimateVictory();
    Task<> ScrollToStage(int floor, float seconds);
    void ShowRemainingChallenges();
    Task<> Begin();
    Task<> ShowFloorInfo(int floor);

    // The first cell is the tower's top.
    int IndexOf(int floor) const { return topFloor_ - floor + 1; }
    // Null while it is out of sight.
    ChallengeItem* FindFloor(int floor) const { return view_->scroller->GetView<ChallengeItem>(IndexOf(floor)); }
    // Null where the tower has none.
    const metagame::MetagameStagesConfig::StageConfig* GetStageConfig(int floor) const;

    const TowerLook* tower_ = nullptr;
    int currentStageId_ = 0, topFloor_ = 0;
    bool keepScroll_ = false;
};

// A faction's tower opens on some days of the week; the player is told when today is none. False for other modes.
bool RefuseClosedTower(Controller& screen, battle::MatchType matchType);
// The same, since midnight may pass inside the tower; and when the few new floors of a day are used up.
bool RefuseTowerFloor(Controller& screen, battle::MatchType matchType);

}  // namespace ui
