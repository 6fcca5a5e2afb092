/*
 * Declares the reset popup for a single hero: the view's parts and the controller that fills them
 * and starts the reset.
 */
#pragma once

#include <functional>
#include <string>

#include "ui/components/amounts/cost_info.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"
#include "ui/components/items/item_shelf.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/facilities/medical_center/hero_reset_flow.h"

namespace ui {

class ResetPopupView final : public CanvasView {
public:
    Ref<AssetHeroDetailsUIHandler> hero3d;
    Ref<foundation::SmartText> heroCurrentLevelText, heroNextLevelText;
    Ref<ItemShelf> cashBack;
    Ref<CostInfo> costInfo;
    Ref<Button> confirmButton;
};

// Resets one hero from its own screen, and closes when that is through.
class ResetPopupViewController final : public ViewControllerOf<ResetPopupView> {
public:
    ResetPopupViewController(ResetPopupView& view, UIContext& context);

    void Setup(metagame::HeroPtr hero, std::function<void()> onResetFinished);

private:
    // Serves both Setup and the currency observer.
    void UpdateViewCost() { resetFlow_.ShowCost(*view_->costInfo); }
    Task<> ResetHero();

    HeroResetFlow& resetFlow_;
    // The id is kept instead of the hero, so that each step finds the hero's current state in the
    // cache.
    std::string heroId_;
    // Called only after a successful reset; may be empty.
    std::function<void()> onResetFinished_;
};

}  // namespace ui
