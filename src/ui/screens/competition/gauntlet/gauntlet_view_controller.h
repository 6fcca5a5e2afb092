#pragma once

#include "metagame/economy/rewards/reward.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/competition/gauntlet/gauntlet_view.h"

namespace ui {

// The present run through the gauntlet: how far the player has come, what it has paid, and the way to the next battle.
class GauntletViewController final : public ViewControllerOf<GauntletView> {
public:
    GauntletViewController(GauntletView& view, UIContext& context);

private:
    void FocusIn() override { Setup().Forget(); }

    // Fetches the run if there is a newer one, draws it, and hands out what the last battles have earned.
    Task<> Setup();
    Task<> ShowRewards(std::vector<metagame::Reward> rewards, std::string message);
    void UpdateView();
    void DrawStage(UIGauntletStage& panel, int stage) const;
    void ReportVisit() const;

    void OnPrizeClicked();
    Task<> GoToMatchSetupView();
    Task<> OnStoreClicked();
    Task<> OnProceedClicked();

    // The popups of a set-up give the focus back, which must not begin another.
    Locker settingUp_;
};

}  // namespace ui
