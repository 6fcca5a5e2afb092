// Shows what the premium lane of a pass holds, and sells it.
#include "metagame/economy/seasons/season_items.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "ui/components/buttons/price_button.h"
#include "ui/components/items/item_list.h"
#include "ui/framework/keep_drawn.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/passes/season_pass.h"
#include "ui/screens/store/purchase/price.h"
#include "ui/screens/store/purchase/store_view_controller_helper.h"

namespace ui {

class SeasonPassPurchaseView final : public CanvasView {
public:
    Ref<ItemList> itemBoxViewUnlock, itemBoxViewAllItems;
    Ref<Node> nothingReached;
    Ref<PriceButton> purchaseButton;
};
ELEMENT(SeasonPassPurchaseView, CanvasView, itemBoxViewUnlock, itemBoxViewAllItems, nothingReached, purchaseButton)

class SeasonPassPurchasePage : public ViewControllerOf<SeasonPassPurchaseView> {
public:
    SeasonPassPurchasePage(SeasonPassPurchaseView& view, UIContext& context, const SeasonPass& pass)
        : ViewControllerOf(view, context),
          pass_(pass),
          helper_(AddComponent<StoreViewControllerHelper>("GauntletPassPurchaseView")) {
        OnClick(view.purchaseButton, &SeasonPassPurchasePage::OnPurchase);
        KeepDrawn(*this, [this] { Draw(); });
    }

private:
    void Draw() {
        if (helper_.IsBuyingProduct()) return;
        const metagame::ProductList& products = Provider().StoreCache().GetProductsBySectionId(pass_.Section);
        const metagame::SeasonRef season = pass_.FindSeason(Provider());
        if (products.empty() || !season) {
            Tips().ShowAlertMessageTip("product_not_available");
            return Close();
        }
        productId_ = products.back()->Id;
        ShowPrice(*view_->purchaseButton, *products.back(), Provider());
        const metagame::ListedItems reached = metagame::GetUnlockPremiumItems(Provider(), *season);
        view_->itemBoxViewUnlock->Show(reached, Tips());
        view_->nothingReached->SetActive(reached.empty());
        view_->itemBoxViewAllItems->Show(metagame::GetAllPremiumItems(Provider(), *season), Tips());
    }

    Task<> OnPurchase() {
        const Task<PurchaseResult> purchase = helper_.BuyProduct(productId_, true);
        const PurchaseResult bought = co_await purchase;
        if (bought) Close();
    }

    const SeasonPass pass_;
    StoreViewControllerHelper& helper_;
    std::string productId_;
};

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
