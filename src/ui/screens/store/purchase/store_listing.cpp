#include "ui/screens/store/purchase/store_listing.h"

#include "ui/screens/store/purchase/store_feedback_view.h"
#include "ui/screens/store/purchase/store_view_controller_helper.h"

namespace ui {

StoreListing::StoreListing(UIContext& context, std::string viewName, const Ref<StoreFeedbackView>& shelf, Draw draw)
    : ViewControllerComponent(context),
      helper_(AddComponent<StoreViewControllerHelper>(std::move(viewName), shelf)),
      draw_(std::move(draw)) {}

void StoreListing::Follow(metagame::MetagameCache& cache, ObserverType type) {
    AddCacheObserverCallback(cache, &StoreListing::Update, type);
}

void StoreListing::Update() {
    if (!helper_.IsBuyingProduct()) LoadAndDraw(true).Forget();
}

Task<> StoreListing::LoadAndDraw(bool resetScroll) {
    const auto unobserved = DisableCacheObserverForThisMethod();
    const Task<> loaded = helper_.RefreshStore(IsStale && IsStale(), DismissCancellationToken());
    co_await loaded;
    draw_(resetScroll);
}

Task<> StoreListing::Buy(std::string productId, bool skipConfirmation, std::function<void()> onBought) {
    const Locker::Unlocker buying = buying_.LockIfAvailable();
    if (!buying) co_return;
    const auto unobserved = DisableCacheObserverForThisMethod();
    const Task<PurchaseResult> purchase = helper_.BuyProduct(productId, skipConfirmation);
    const PurchaseResult bought = co_await purchase;
    if (bought && onBought) onBought();
    // Also after a refusal: the store may have changed while nobody looked.
    if (IsPresented()) co_await LoadAndDraw(false);
}

}  // namespace ui
