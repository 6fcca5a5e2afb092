/*
 * Shows one of two sets at a time, with its contents and price, and sells the one selected. The
 * selected tab is the only state: the sets are read from the store cache whenever they are needed,
 * so drawing and buying go by the current catalogue. A purchase goes through the store helper, and
 * its success becomes the popup's answer.
 */
#include "ui/components/buttons/price_button.h"
#include "ui/components/items/item_list.h"
#include "ui/components/tabs/tab_bar_view.h"
#include "ui/framework/keep_drawn.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/deals/special_deal_sets.h"
#include "ui/screens/store/purchase/price.h"
#include "ui/screens/store/purchase/store_view_controller_helper.h"

namespace ui {

class SpecialDealsBundlePopupView final : public CanvasView {
public:
    Ref<TabBarView> sets;
    Ref<ItemList> itemList;
    Ref<PriceButton> continueButton;
};
ELEMENT(SpecialDealsBundlePopupView, CanvasView, sets, itemList, continueButton)

// The two sets of the special deals. Answers yes when one was bought.
class SpecialDealsBundlePopupViewController final : public ViewControllerOf<SpecialDealsBundlePopupView> {
public:
    SpecialDealsBundlePopupViewController(SpecialDealsBundlePopupView& view, UIContext& context)
        : ViewControllerOf(view, context),
          helper_(AddComponent<StoreViewControllerHelper>("SpecialDealsBundlePopupView")) {
        OnClick(view_->continueButton, &SpecialDealsBundlePopupViewController::BuySet);
        // Selecting a tab changes nothing in the caches, so it needs a redraw of its own.
        Listen(view_->sets->TabSelected, [this] { ShowSet(); });
        KeepDrawn(*this, [this] { ShowSet(); });
    }

private:
    // Begins with the set that is left.
    void PresentImplementation() override {
        const SpecialDealSets sets = Sets();
        // Tab 1 opens only if the daily set is missing or sold out and the complete set is on
        // sale. With both on sale, or neither, it is tab 0.
        view_->sets->SelectTab(!IsOnSale(sets.DailySet) && IsOnSale(sets.CompleteSet) ? 1 : 0);
    }

    SpecialDealSets Sets() const {
        return SpecialDealSets(Provider().StoreCache().GetProductsBySectionId("special_deals"));
    }
    modules::store::ProductRef SelectedSet() const {
        // Tab 0 is the daily set and any other the complete one, the same order that
        // PresentImplementation counts on. The result may be null.
        return view_->sets->SelectedTabIndex() == 0 ? Sets().DailySet : Sets().CompleteSet;
    }
    // A missing set counts as not on sale, so a true result also means that the pointer can be
    // followed.
    static bool IsOnSale(const modules::store::ProductRef& set) { return set && metagame::HasSupplies(*set); }

    void ShowSet() {
        const auto set = SelectedSet();
        const bool isOnSale = IsOnSale(set);
        // A sold-out set still lists its rewards; a missing one gives an empty list.
        view_->itemList->Show(set ? metagame::GetRewards(*set) : std::vector<metagame::Reward>(), Context());
        view_->continueButton->SetInteractable(isOnSale);
        if (isOnSale)
            ShowPrice(*view_->continueButton, *set, Provider());
        else
            view_->continueButton->SetPriceText("shop_card_sold_out");
    }

    Task<> BuySet() {
        const auto set = SelectedSet();
        // The set can leave the catalogue between the drawing and the tap. The popup is then drawn
        // again instead of buying.
        if (!set) co_return ShowSet();
        const Task<PurchaseResult> purchase = helper_.BuyProduct(set->Id);
        const PurchaseResult bought = co_await purchase;
        // After a refusal the popup gives no answer and stays as it is, so the player can try
        // again.
        if (bought) Answer(true);
    }

    StoreViewControllerHelper& helper_;
};

SCREEN(SpecialDealsBundlePopupViewController, "SpecialDealsBundlePopupView")

}  // namespace ui
