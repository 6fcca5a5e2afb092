/*
 * Declares the controller behind the screen of a single hero, with levelling, gear and tutorial
 * steps grouped by source file. These groups work on the same hero_, which HeroUpdated replaces
 * with the cache's current one. Setup has to come before the screen gains focus, since HeroUpdated
 * closes a screen that has no hero.
 */
#pragma once

#include "ui/framework/view_controller.h"
#include "ui/screens/campaign/setup/setup_roles.h"
#include "ui/screens/heroes/details/hero_details_view.h"
#include "ui/screens/heroes/level_up/level_up_rules.h"
#include "ui/screens/onboarding/guide.h"

namespace ui {

// One of the player's heroes: its level, gear and skills.
class HeroDetailsViewController final : public ViewControllerOf<HeroDetailsView>,
                                        public IOnboardingViewController,
                                        public IHeroDetailsScreen {
public:
    HeroDetailsViewController(HeroDetailsView& view, UIContext& context);

    void Setup(metagame::HeroPtr hero) override;
    void SetupPagination(FindNeighbour findNeighbour);
    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

private:
    void PresentImplementation() override { view_->tabBarView->SelectTab(HeroDetailsView::GearTab); }
    // This also catches up on a hero that was used up while another screen covered this one:
    // HeroUpdated left the screen open then, and closes it now.
    void FocusIn() override { HeroUpdated(); }
    void FocusOut(bool willDismiss) override;
    void HeroUpdated();
    void TurnPage(int offset);
    Task<> ShowResetPopup();
    Task<> ShowStats();

    // hero_details_level.cpp
    LevelUpState State() const;
    std::vector<metagame::Currency> LevelCosts() const;
    bool CanLevelUp() const;
    std::string LevelCapMessage() const;
    void UpdateLevelButton();
    Task<> OnLevelUpButton();
    Task<> OnLevelUpHold(HoldState state);
    Task<> HandleLevelUpFlow();
    Task<> ConfirmLevelUp();
    Task<> OfferWhatIsMissing();
    void LevelUp();

    // hero_details_gear.cpp
    void EquipAllGears();
    void RemoveAllGears();
    // The slot is taken by value because the coroutine may outlive the caller's string.
    Task<> OnGearClicked(std::string slot);

    // hero_details_tutorial.cpp
    Task<> TeachFirstLevelUp(Guide guide);
    void TeachGearEnhance(const Guide& guide);
    Task<> HandleContinuousLevelUp(Guide guide, std::string subStep);

    // Null until Setup; afterwards the last snapshot found, kept even when the cache has lost the
    // hero.
    metagame::HeroPtr hero_;
    FindNeighbour findNeighbour_;
    CancellationSource hold_;
    std::optional<double> lastLevelUpClickTime_;
    Event<> heroChanged_;
    Locker teaching_;
};

}  // namespace ui
