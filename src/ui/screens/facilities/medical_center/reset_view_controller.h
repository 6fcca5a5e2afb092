/*
 * Declares the reset tab: its view and a controller that also names the currencies for the wallet
 * and takes part in onboarding. The box, the reset flow and one hero id make up the controller's
 * state, and its private methods all work on that single choice.
 */
#pragma once

#include <string>
#include <vector>

#include "ui/components/amounts/cost_info.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"
#include "ui/components/input/faction_filter_view.h"
#include "ui/components/items/item_box_view_controller.h"
#include "ui/components/items/item_list.h"
#include "ui/components/wallet/simple_wallet_view_controller.h"
#include "ui/framework/tab_view_controller.h"
#include "ui/screens/facilities/medical_center/hero_reset_flow.h"
#include "ui/screens/onboarding/guide.h"

namespace ui {

class ResetView final : public CanvasView {
public:
    Ref<ItemBoxView> heroesBoxView;
    Ref<FactionFilterView> factionFilterView;
    // Exactly one of the two is active after each Draw, depending on whether a hero is chosen.
    Ref<Node> resetMessage, withHeroContainer;
    Ref<AssetHeroDetailsUIHandler> hero3d;
    Ref<ItemList> cashBack;
    Ref<CostInfo> costInfo;
    Ref<foundation::SmartText> capacityText, heroLevelText;
    Ref<Button> heroButton, infoButton;
    Ref<SmartButton> resetButton;
};

// The medical center's ward: one trained hero at a time goes back to level 1.
class ResetViewController final : public TabViewController<ResetView>,
                                  public ISimpleWalletUICurrencies,
                                  public IOnboardingViewController {
public:
    ResetViewController(ResetView& view, UIContext& context);

    std::string Name() const override;
    std::string Icon() const override { return "iconRefresh"; }
    std::vector<std::string> SimpleWalletItemTypes() const override {
        return {"soft", "hero-exp", "currency_dust", "hard"};
    }
    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

private:
    void PresentImplementation() override;
    void SelectHero(const ItemPressedInfo& pressed);
    // Safe to call with nobody chosen, as PresentImplementation may do; it still redraws.
    void RemoveHero();
    // May call RemoveHero when the choice no longer holds, so heroId_ can be empty afterwards.
    void Draw();
    Task<> ResetHero();
    Task<> ShowInfoPopup();

    ItemBoxViewController& box_;
    HeroResetFlow& resetFlow_;
    std::string heroId_;  // empty while nobody is chosen
};

}  // namespace ui
