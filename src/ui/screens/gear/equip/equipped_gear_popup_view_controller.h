#pragma once

#include "metagame/heroes/gear/gear.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/items/gear_details_view.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/onboarding/guide.h"

namespace ui {

class EquippedGearPopupView final : public CanvasView {
public:
    Ref<GearDetailsView> gearDetailsView;
    Ref<SmartButton> removeGearButton, changeGearButton, enhanceGearButton, trialInfoButton;
    Ref<Node> equipContainer, trialContainer;
};

// A piece that a hero wears, to be taken off, changed or enhanced.
class EquippedGearPopupViewController final : public ViewControllerOf<EquippedGearPopupView>,
                                              public IOnboardingViewController {
public:
    EquippedGearPopupViewController(EquippedGearPopupView& view, UIContext& context);

    // It answers yes when the piece was taken off or changed for another.
    void Setup(std::string gearId);
    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

private:
    void UpdateView();
    void Remove();
    Task<> Change();
    Task<> Enhance();

    std::string gearId_;
    metagame::GearPtr gear_;
};

}  // namespace ui
