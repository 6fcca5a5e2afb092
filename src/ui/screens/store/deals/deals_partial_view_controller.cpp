/*
 * Keeps a list of products in step with the store. Focus, a change of the store cache, the end of
 * the countdown and a finished purchase all lead to UpdateView, which refreshes the store and then
 * draws cards and timer from the cache. The cache observer is switched off during the controller's
 * own updates and purchases, and a lock keeps purchases from overlapping each other or an
 * automatic refresh.
 */
#include "ui/screens/store/deals/deals_partial_view_controller.h"

#include <algorithm>
#include <limits>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/components/time/countdown.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/deals/shop_card.h"
#include "ui/screens/store/purchase/store_feedback_view.h"
#include "ui/screens/store/purchase/store_view_controller_helper.h"

namespace ui {

ELEMENT(DealsPartialView, Widget, shelf, scrollerGrid, refreshTimer)

std::optional<std::int64_t> GetFirstEnd(const metagame::ProductList& products, std::int64_t sectionRefreshAt) {
    // With a renewal at 1000 and limited products that end at 800 and 900, the result is 800.
    // Products without a time limit don't count, whatever their AvailabilityEnd.
    std::int64_t end = sectionRefreshAt;
    for (const auto& product : products) {
        if (product->IsTimeLimited) end = std::min(end, product->AvailabilityEnd);
    }
    // The largest value stands for no end at all: the section has no renewal and no product set an
    // earlier time.
    if (end == std::numeric_limits<std::int64_t>::max()) return std::nullopt;
    return end;
}

DealsPartialViewController::DealsPartialViewController(DealsPartialView& view, UIContext& context, Options options)
    : ViewControllerComponent(context),
      view_(&view),
      options_(std::move(options)),
      helper_(AddComponent<StoreViewControllerHelper>(options_.ViewName, view.shelf)) {
    AddCacheObserverCallback(Provider().StoreCache(), [this] { return UpdateView(); });
}

void DealsPartialViewController::FocusIn() {
    ViewControllerComponent::FocusIn();
    const auto end = GetEnd();
    // The end may have passed while the page was out of focus. Only then is the refresh forced;
    // without an end, or with one still ahead, it isn't.
    UpdateView(end && *end < Provider().SafeClock().Now()).Forget();
}

Task<> DealsPartialViewController::UpdateView(bool forceRefreshStore) {
    // The refresh can change the very cache that is observed, which would start another update
    // from within this one.
    const auto unobserved = DisableCacheObserverForThisMethod();
    co_await helper_.RefreshStore(forceRefreshStore, DismissCancellationToken());
    ShowProducts();
}

DealsPartialViewController::Products DealsPartialViewController::GetStoreProducts() const {
    if (options_.GetStoreProducts) return options_.GetStoreProducts();
    return Provider().StoreCache().GetProductsBySectionId(options_.SectionId);
}

std::optional<std::int64_t> DealsPartialViewController::GetEnd() const {
    // Uses the same products as the cards, so a replaced list counts down to its own first end, or
    // to the section's renewal if that is sooner.
    return GetFirstEnd(GetStoreProducts(), Provider().StoreCache().GetStoreOffer(options_.SectionId).UnixRefreshAt);
}

void DealsPartialViewController::ShowProducts() {
    Products products = GetStoreProducts();
    // Puts what isn't an in-app purchase first and keeps the store's order within both groups: IAP
    // a, b, IAP c, d becomes b, d, a, c.
    std::ranges::stable_partition(products, [](const auto& product) { return !product->IsIap(); });
    // The callback holds its own copy of the list, so an index still means the same product when a
    // card is set up after the cache has changed.
    view_->scrollerGrid->Setup<ShopCard>(products.size(), Guard([this, products](ShopCard& card, int index) {
                                             const auto& product = products[static_cast<std::size_t>(index)];
                                             card.Setup(*product, Context(),
                                                        Guard([this, product] { return Buy(product); }));
                                         }));

    const auto end = GetEnd();
    view_->refreshTimer->SetVisible(end.has_value());
    if (!end) return view_->refreshTimer->Stop();
    view_->refreshTimer->RunAndRefresh(
        Provider().SafeClock(), [at = *end] { return at; },
        [this, life = LifeToken()] {
            // The life token is tested first because the members may be gone once it is cancelled.
            // During a purchase nothing is refreshed here, as Buy updates the view itself.
            const bool refreshes = !life.IsCancelled() && options_.AutoRefreshWhenTimeExpires && !buying_.IsLocked();
            return refreshes ? UpdateView(true) : DoneTask();
        });
}

Task<> DealsPartialViewController::Buy(modules::store::ProductRef product) {
    // A card can stay on screen past the end of its product, so the time is checked again at the
    // tap.
    if (!metagame::HasAvailability(*product, Provider().SafeClock().Now())) {
        Tips().ShowAlertMessageTip("product_not_available");
        co_return;
    }
    // A second tap during a purchase gets no lock and ends here. The lock is held until the update
    // after the purchase is done.
    const Locker::Unlocker buying = buying_.LockIfAvailable();
    if (!buying) co_return;
    const auto unobserved = DisableCacheObserverForThisMethod();
    const Task<PurchaseResult> purchase = helper_.BuyProduct(product->Id);
    // The refresh that follows is forced only for a successful in-app purchase on a page whose
    // options ask for it. The page may have been left during the wait, hence the check that it is
    // presented.
    const PurchaseResult bought = co_await purchase;
    // Also after a refusal: the store may have changed while nobody looked.
    if (IsPresented()) co_await UpdateView(bought && product->IsIap() && options_.RefreshStoreAfterPurchaseIAP);
}

}  // namespace ui
