/*
 * Declares the controller that ties one piece, known by its id, to a selection of material and to
 * the view that shows it.
 */
#pragma once

#include <optional>

#include "ui/framework/view_controller.h"
#include "ui/screens/gear/enhance/gear_enhancement_view.h"
#include "ui/screens/onboarding/guide.h"

namespace ui {

// Both onboarding steps lead through the same guide on this screen.
constexpr bool IsGearEnhanceStep(OnboardingStep step) {
    return step == OnboardingStep::GearEnhance || step == OnboardingStep::GearEnhanceAfterLoss;
}

// The forge: a piece of gear rises in grade by using up tokens and other pieces.
class GearEnhancementViewController final : public ViewControllerOf<GearEnhancementView>,
                                            public IOnboardingViewController {
public:
    GearEnhancementViewController(GearEnhancementView& view, UIContext& context);

    // Call this before the screen is used: until then there is no selection.
    void SetupGear(std::string gearId);
    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

private:
    void StartAnew();
    void OnGearChanged();
    void FillCell(GearEnhancementButton& cell, std::size_t index);
    void AfterPick(std::string_view refusal);
    void UpdateCostInfo();
    bool SparesMythic() const { return view_->cantSelectMythicGearToggleButton->IsOn(); }
    Task<> Confirm();

    // The piece is looked up by id each time, as the cache may replace the object.
    std::string gearId_;
    // Rebuilt by StartAnew, so don't hold references into it across that call.
    std::optional<EnhancementSelection> selection_;
};

}  // namespace ui
