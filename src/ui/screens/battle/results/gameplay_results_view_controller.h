#pragma once

#include "ui/framework/view_controller.h"
#include "ui/screens/battle/results/gameplay_results_view.h"
#include "ui/screens/onboarding/guide.h"

namespace ui {

// Shows how a battle went. Where the player goes from here is decided by whoever is told of the choice.
class GameplayResultsViewController : public ViewControllerOf<GameplayResultsView>, public IOnboardingViewController {
public:
    GameplayResultsViewController(GameplayResultsView& view, UIContext& context);

    // Before the screen is presented.
    virtual void Setup(BattleResults results);
    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

protected:
    void PresentImplementation() override { OpenChests(); }
    void FocusIn() override;
    void FocusOut(bool willDismiss) override;
    void BackButtonImplementation() override { Leave("backButton"); }
    virtual void OnTapToContinueClicked() { Leave("continue"); }

    const BattleResults& Results() const { return results_; }

private:
    void OpenChests() { view_->rewards->OpenChests(Context()); }
    GameplayResultsView::Switches GetSwitches() const;
    ResultTeam GetHeroes() const;
    void ShowMatchesOfRow();
    void Leave(const char* action, MainHubTab tab = MainHubTab::None);
    // Only the first choice counts.
    void ProcessEndMatchChoice(const char* action, bool MatchEnd::*choice, MainHubTab tab = MainHubTab::None);
    Task<> OnShareClicked();

    BattleResults results_;
    bool hasProcessedEndMatchChoice_ = false;
};

}  // namespace ui
