/*
 * Lists gem packs as cards and sells the one that is tapped, telling analytics about each stage of
 * the purchase. Presenting the popup and changes of the store cache both lead to UpdateView, which
 * refreshes the store through the helper and only then builds the cards from the cache. A tap on a
 * card runs Buy, which ends in UpdateView again. The helper is shared by both paths, and its busy
 * state is what keeps purchases from overlapping.
 */
#include "analytics/catalogue/analytics_wrapper.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/components/wallet/simple_wallet_view_controller.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/deals/shop_card.h"
#include "ui/screens/store/diamonds/diamond_packs.h"
#include "ui/screens/store/purchase/store_feedback_view.h"
#include "ui/screens/store/purchase/store_view_controller_helper.h"

namespace ui {

using analytics::AnalyticsWrapper;

class DiamondShopPopupView final : public CanvasView {
public:
    Ref<StoreFeedbackView> shelf;
    Ref<ScrollerGrid> shopCards;
    Ref<SimpleWalletView> wallet;
};
ELEMENT(DiamondShopPopupView, CanvasView, shelf, shopCards, wallet)

// Packs of gems, for whoever is short of them.
class DiamondShopPopupViewController final : public ViewControllerOf<DiamondShopPopupView> {
public:
    DiamondShopPopupViewController(DiamondShopPopupView& view, UIContext& context)
        : ViewControllerOf(view, context),
          helper_(AddComponent<StoreViewControllerHelper>("DiamondShopPopupView", view.shelf)) {
        AddComponent<SimpleWalletViewController>(*view_->wallet, *this).SetCurrencyItems({"hard"});
        AddCacheObserverCallback(Provider().StoreCache(), &DiamondShopPopupViewController::UpdateView);
    }

private:
    void PresentImplementation() override {
        UpdateView().Forget();
        AnalyticsWrapper::OpenDiamondShopView();
    }
    void DismissImplementation() override { AnalyticsWrapper::CloseDiamondShopView(); }

    Task<> UpdateView() {
        // Lives until the coroutine ends, across the wait below. The refresh may change the very
        // cache this controller observes, and that would start UpdateView again from within
        // itself.
        const auto unobserved = DisableCacheObserverForThisMethod();
        co_await helper_.RefreshStore(false, DismissCancellationToken());
        const metagame::ProductList packs = GetDiamondPacks(Provider().StoreCache());
        // The callback owns its copy of the list, so a card set up after this method has ended
        // still finds its pack.
        view_->shopCards->Setup<ShopCard>(packs.size(), Guard([this, packs](ShopCard& card, int index) {
                                              const auto& pack = packs[static_cast<std::size_t>(index)];
                                              card.Setup(*pack, Context(), Guard([this, pack] { return Buy(pack); }));
                                          }));
    }

    Task<> Buy(modules::store::ProductRef pack) {
        // A tap during a running purchase is dropped before anything is reported.
        if (helper_.IsBuyingProduct()) co_return;
        const std::string id = pack->Id, sku = pack->Price.SKU;
        const std::vector<metagame::Reward> rewards = metagame::GetRewards(*pack);
        // The first reward stands for the gems of the pack; a pack without rewards is reported as
        // 0.
        const std::int64_t diamonds = rewards.empty() ? 0 : rewards[0].Amount;
        // Has to be read before the purchase. With 200 gems and a pack of 500, success is reported
        // with 200 before and, once the cache has the new balance, 700 after.
        const std::int64_t before = Provider().CurrenciesCache().Hard();
        AnalyticsWrapper::DiamondShopProductClicked(id, sku, diamonds);

        // The callbacks hold references to the locals above. That works because the purchase is
        // awaited in this coroutine, whose frame keeps them alive until then.
        StoreViewControllerHelper::Callbacks reports;
        reports.OnConfirm = [&] { AnalyticsWrapper::DiamondShopConfirmationPopupConfirmed(id, sku, diamonds); };
        reports.OnCancel = [&] { AnalyticsWrapper::DiamondShopConfirmationPopupCanceled(id, sku, diamonds); };
        reports.OnFail = [&](const std::string& error) {
            AnalyticsWrapper::DiamondShopPurchaseFailed(id, sku, diamonds, error);
        };
        const Task<PurchaseResult> purchase = helper_.BuyProduct(id, reports, false);
        const PurchaseResult bought = co_await purchase;
        if (bought)
            AnalyticsWrapper::DiamondShopPurchaseSucceeded(id, sku, diamonds, before,
                                                           Provider().CurrenciesCache().Hard());
        // Runs after a cancelled or failed purchase too.
        co_await UpdateView();
    }

    StoreViewControllerHelper& helper_;
};

SCREEN(DiamondShopPopupViewController, "DiamondShopPopupView")

}  // namespace ui
