// Shows what the premium lane of a pass holds, and sells it.
#include "foundation/time/safe_clock.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/seasons/season_items.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "ui/components/buttons/price_button.h"
#include "ui/components/items/item_list.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/passes/season_pass.h"
#include "ui/screens/store/purchase/price.h"
#include "ui/screens/store/purchase/store_view_controller_helper.h"

namespace ui {

// The first list holds the premium rewards the player would get at once, the second all that the
// lane has to offer.
class SeasonPassPurchaseView final : public CanvasView {
public:
    Ref<ItemList> itemBoxViewUnlock, itemBoxViewAllItems;
    Ref<Node> nothingReached;
    Ref<PriceButton> purchaseButton;
};
ELEMENT(SeasonPassPurchaseView, CanvasView, itemBoxViewUnlock, itemBoxViewAllItems, nothingReached, purchaseButton)

class SeasonPassPurchasePage : public ViewControllerOf<SeasonPassPurchaseView> {
public:
    // The pass is copied into the page. The members are initialised in the order of their
    // declaration, so pass_ is ready before the helper component is added.
    SeasonPassPurchasePage(SeasonPassPurchaseView& view, UIContext& context, const SeasonPass& pass)
        : ViewControllerOf(view, context),
          pass_(pass),
          helper_(AddComponent<StoreViewControllerHelper>("GauntletPassPurchaseView")) {
        OnClick(view.purchaseButton, &SeasonPassPurchasePage::OnPurchase);
        // The season may end meanwhile, and the next one begins with nothing reached.
        AddCacheObserverCallback(Provider().SeasonsCache(), &SeasonPassPurchasePage::Draw, ObserverType::Focus);
        // The price and the product on sale come from the store cache, so a change there needs a
        // redraw as much as a change of season does.
        AddCacheObserverCallback(Provider().StoreCache(), &SeasonPassPurchasePage::Draw, ObserverType::Focus);
    }

private:
    void FocusIn() override { Draw(); }

    // Can run many times while the page is open, and reads both caches afresh each time. It either
    // fills the whole view or closes the page: with a message when there is nothing to sell, and
    // silently when the pass is already owned.
    void Draw() {
        const metagame::ProductList& products = Provider().StoreCache().GetProductsBySectionId(pass_.Section);
        const metagame::SeasonRef season = pass_.FindSeason(Provider());
        if (products.empty() || !season) {
            Tips().ShowAlertMessageTip("product_not_available");
            return Close();
        }
        // Also after a payment that seemed to have failed.
        if (season->Premium) return Close();
        // The last product of the section is the one on sale. Its id is kept here so that
        // OnPurchase buys the product whose price is on the button.
        productId_ = products.back()->Id;
        ShowPrice(*view_->purchaseButton, *products.back(), Provider());
        const metagame::ListedItems reached = metagame::GetUnlockPremiumItems(Provider(), *season);
        view_->itemBoxViewUnlock->Show(reached, Tips());
        // With no premium step reached yet the first list is empty, and this node is shown.
        view_->nothingReached->SetActive(reached.empty());
        view_->itemBoxViewAllItems->Show(metagame::GetAllPremiumItems(Provider(), *season), Tips());
    }

    // Buys the product that Draw last put on the button, so it relies on Draw having run with a
    // product and a season.
    Task<> OnPurchase() {
        // Its successor is on the way, and this page will show it.
        const metagame::SeasonRef season = pass_.FindSeason(Provider());
        // Checked at the moment of the click, since the season can run out without any cache
        // change that would have redrawn the page.
        if (!season || !season->IsAvailable(Provider().SafeClock().Now()))
            co_return Tips().ShowAlertMessageTip("event_is_over");
        const Task<PurchaseResult> purchase = helper_.BuyProduct(productId_, true);
        const PurchaseResult bought = co_await purchase;
        // An unsuccessful purchase leaves the page open for another try. If the pass turns out to
        // be owned after all, the next Draw closes it.
        if (bought) Close();
    }

    const SeasonPass pass_;
    StoreViewControllerHelper& helper_;
    // Empty until Draw has found a product.
    std::string productId_;
};

// Adds nothing to the base; the separate type lets each pass have its own view and creation
// function.
class GauntletPassPurchaseViewController final : public SeasonPassPurchasePage {
public:
    using SeasonPassPurchasePage::SeasonPassPurchasePage;
};
SCREEN_AS(CreateGauntletPassPurchaseViewController, GauntletPassPurchaseViewController, "GauntletPassPurchaseView",
          SeasonPass::Gauntlet())

class SeasonHeroExpPassPurchaseViewController final : public SeasonPassPurchasePage {
public:
    using SeasonPassPurchasePage::SeasonPassPurchasePage;
};
SCREEN_AS(CreateSeasonHeroExpPassPurchaseViewController, SeasonHeroExpPassPurchaseViewController,
          "HeroExpPassPurchaseView", SeasonPass::HeroExp())

}  // namespace ui
