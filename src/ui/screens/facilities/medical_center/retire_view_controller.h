/*
 * Declares the tab where common heroes are given up for resources. The view only holds the parts
 * of the scene, while the controller keeps the selection and draws the view from it.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "foundation/ui/smart_text.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/buttons/toggle_button.h"
#include "ui/components/input/faction_filter_view.h"
#include "ui/components/items/item_box_view_controller.h"
#include "ui/components/wallet/simple_wallet_view_controller.h"
#include "ui/framework/tab_view_controller.h"
#include "ui/screens/facilities/medical_center/retire_selection.h"
#include "ui/screens/heroes/common/hero_notices.h"
#include "ui/screens/onboarding/guide.h"

namespace ui {

class RetireView final : public CanvasView {
public:
    Ref<ItemBoxView> heroesBoxView;
    Ref<FactionFilterView> factionFilterView;
    // These two take turns: the message is seen while nobody is chosen, the slots as soon as
    // somebody is.
    Ref<Node> retireMessage, retireSlotsParent;
    // Filled from the front in the order of choosing; the rest are hidden.
    std::vector<Ref<ItemView>> retireSlots;
    Ref<foundation::SmartText> capacityText;
    Ref<ToggleButton> autoRetireToggleButton;
    Ref<SmartButton> retireButton, autoSelectButton;
    Ref<Button> infoButton;
};

// The medical center's garden: common heroes leave the club, and leave something behind.
class RetireViewController final : public TabViewController<RetireView>,
                                   public ISimpleWalletUICurrencies,
                                   public IOnboardingViewController {
public:
    RetireViewController(RetireView& view, UIContext& context);

    std::string Name() const override;
    std::string Icon() const override { return "iconExit"; }
    std::vector<std::string> SimpleWalletItemTypes() const override {
        return {"soft", "hero-exp", "currency_dust", "currency_hero_coins"};
    }
    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

private:
    void PresentImplementation() override;
    void Select(const metagame::ListedItems& heroes);
    void Unselect(std::string heroId);
    // Also drops those who are gone or may not retire any more.
    void UpdateViewWithSelectedHeroes();
    // Runs when the box has updated its items, not when the selection changes.
    void UpdateViewCapacity();
    void UpdateViewAutoRetireToggleState();
    Task<> RetireHeroes();

    // Has to stay above box_: members are initialised in the order of their declaration, and the
    // box's filter is built from this one. The same filter later prunes the selection, so list and
    // selection go by one rule.
    std::shared_ptr<metagame::IItemFilter> mayRetire_;
    // This and the notices are references to components that AddComponent made in the constructor.
    ItemBoxViewController& box_;
    HeroNotices& notices_;
    RetireSelection selection_;
};

}  // namespace ui
