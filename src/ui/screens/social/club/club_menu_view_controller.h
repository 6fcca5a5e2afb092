/*
 * Declares the club map's view, which holds just the building buttons, and the controller that
 * reacts to taps on them, to focus and to onboarding steps.
 */
#pragma once

#include <string>

#include "ui/framework/tab_view_controller.h"
#include "ui/screens/onboarding/guide.h"

namespace ui {

class MapIconButton;

class ClubMenuView final : public CanvasView {
public:
    Ref<MapIconButton> ascendButton, medicalCenterButton, resonatingButton, libraryButton, guildButton,
        transferOfficeButton;
};

// The club's grounds: each building leads to a screen, or tells what unlocks it.
class ClubMenuViewController final : public TabViewController<ClubMenuView>, public IOnboardingViewController {
public:
    // Defined in the source file next to its table. The declaration is enough here, because the
    // methods below take it by pointer.
    struct Building;

    ClubMenuViewController(ClubMenuView& view, UIContext& context);

    std::string Name() const override;
    std::optional<std::uint32_t> Audio() const override;
    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

private:
    void PresentImplementation() override;
    void FocusIn() override;
    void FocusOut(bool willDismiss) override;

    void ShowLocks();
    Task<> Visit(const Building* building);
    Task<> EnterGuild();
    // Takes the reason by value, so the caller's string need not outlive the call.
    Task<> ShowFeatureBlockedPopup(const Building* building, std::string lockMessage);
    void PointAtTab(const Guide& guide, std::string_view tabName, std::string report);
};

}  // namespace ui
