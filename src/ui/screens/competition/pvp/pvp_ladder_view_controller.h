#pragma once

#include "foundation/ui/smart_text.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/time/countdown.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/competition/pvp/pvp_mode.h"
#include "ui/screens/competition/rankings/leaderboard_list.h"

namespace ui {

class PvPLadderView final : public CanvasView {
public:
    Ref<foundation::SmartText> ladderIdText;
    Ref<Countdown> seasonTimer;
    Ref<SmartButton> infoButton, beginButton, formationButton, recordButton, rewardsButton;
    Ref<Podium> podium;
    Ref<LeaderboardPartialView> leaderboardPartialView;
};

// The home of the arena or the legends: the season's ladder, and the ways to opponents, defence, records and rewards.
class PvPLadderViewController : public ViewControllerOf<PvPLadderView> {
public:
    PvPLadderViewController(PvPLadderView& view, UIContext& context, const PvPMode& mode);

private:
    // Fetches the ladder, and shows the rewards that were due with it.
    Task<> Refresh();
    Task<> FollowAttacks();
    void Draw();
    void EnableButtons(bool enabled);
    void RefreshTimer();
    // Null while it is being fetched.
    const metagame::PvPArenaLeaderboard* Ladder() const;

    Task<> OnBeginClicked();
    Task<> OnFormationClicked();
    Task<> OnRecordClicked();
    Task<> RefreshAfter(ScreenPtr<> battles);
    Task<> OnRewardsClicked();

    void PresentImplementation() override;
    void FocusIn() override;
    void DismissImplementation() override;

    const PvPMode& mode_;
    LeaderboardPartialViewController& list_;
    Locker refreshing_;
};

class PvPArenaViewController final : public PvPLadderViewController {
public:
    using PvPLadderViewController::PvPLadderViewController;
};

class PvPLegendsViewController final : public PvPLadderViewController {
public:
    using PvPLadderViewController::PvPLadderViewController;
};

}  // namespace ui
