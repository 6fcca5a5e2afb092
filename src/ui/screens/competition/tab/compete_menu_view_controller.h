/*
 * Declares the view and the controller of the hub tab that leads into the game modes. The
 * controller describes a mode as a row of member pointers, so that drawing and tapping need no
 * code per card. State methods are const and only word what the caches hold; open methods are
 * tasks that last while the mode is being opened.
 */
#pragma once

#include "metagame/framework/config/metagame_feature_flag_config.h"
#include "ui/components/time/countdown.h"
#include "ui/framework/tab_view_controller.h"
#include "ui/screens/competition/shared/mode_card.h"
#include "ui/screens/onboarding/guide.h"

namespace ui {

class CompeteMenuView final : public CanvasView {
public:
    // challengesButton is the card of the world tower.
    Ref<ModeCard> gauntletButton, pvpButton, bountyButton, challengesButton, forestRunButton;
    Ref<Countdown> gauntletTimer;
    Ref<Label> arenaTicketsText;
};

// The hub's way into the tower, the gauntlet, PvP, the bounties and the forest run.
class CompeteMenuViewController final : public TabViewController<CompeteMenuView>, public IOnboardingViewController {
public:
    CompeteMenuViewController(CompeteMenuView& view, UIContext& context);

    std::string Name() const override;
    std::string Icon() const override { return "hubTabCompete"; }
    std::optional<std::uint32_t> Audio() const override { return foundation::EVENTS::PLAY_SFX_BTN_MENU_STADIUM; }
    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

private:
    // Pointers to members rather than objects, so one constant table serves any instance; they are
    // applied to the view or to this.
    struct Mode {
        Ref<ModeCard> CompeteMenuView::*Card;
        metagame::FeatureFlag Flag;
        const char* Title;
        const char* Description;
        std::string (CompeteMenuViewController::*State)() const;
        Task<> (CompeteMenuViewController::*Open)();
    };
    static std::span<const Mode> Modes();

    void PresentImplementation() override;
    // Progress made in a mode shows on its card when the tab has the focus again.
    void FocusIn() override { Draw(); }
    void AskForFreeBattles();
    void Draw();
    // Taken by value: a coroutine keeps its parameters while it is suspended, and a reference
    // could outlive its row.
    Task<> OnCardClicked(Mode mode);
    Task<> ShowFeatureBlockedPopup(std::string title, std::string description, std::string message);
    void PointAtTab(const Guide& guide, std::string_view tab, std::string report);

    std::string GauntletState() const;
    std::string PvPState() const;
    std::string BountyState() const;
    std::string TowerState() const;
    std::string ForestRunState() const;

    Task<> OpenGauntlet();
    Task<> OpenPvP();
    Task<> OpenBounties();
    Task<> OpenTower();
    Task<> OpenForestRun();
};

}  // namespace ui
