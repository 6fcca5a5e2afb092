/*
 * Keeps the products that a page draws in step with the store. Changes of a followed cache, Update
 * and the end of Buy all lead to LoadAndDraw, which waits until the helper has a loaded store and
 * then calls draw_. The first two are skipped while a purchase runs, since Buy draws once when it
 * is over.
 */
#include "ui/screens/store/purchase/store_listing.h"

#include "ui/screens/store/purchase/store_feedback_view.h"
#include "ui/screens/store/purchase/store_view_controller_helper.h"

namespace ui {

StoreListing::StoreListing(UIContext& context, std::string viewName, const Ref<StoreFeedbackView>& shelf, Draw draw)
    : ViewControllerComponent(context),
      helper_(AddComponent<StoreViewControllerHelper>(std::move(viewName), shelf)),
      draw_(std::move(draw)) {}

void StoreListing::Follow(metagame::MetagameCache& cache, ObserverType type) {
    const auto changed = [this] { return helper_.IsBuyingProduct() ? DoneTask() : LoadAndDraw(false); };
    AddCacheObserverCallback(cache, changed, type);
}

void StoreListing::Update() {
    if (!helper_.IsBuyingProduct()) LoadAndDraw(true).Forget();
}

Task<> StoreListing::LoadAndDraw(bool resetScroll) {
    // The refresh may itself change a followed cache, which would start another load from within
    // this one.
    const auto unobserved = DisableCacheObserverForThisMethod();
    const bool isStale = IsStale && IsStale();
    const Task<> loaded = helper_.RefreshStore(isStale, DismissCancellationToken());
    co_await loaded;
    // A server that has nothing newer would be asked for ever.
    if (isStale && IsStale()) IsStale = nullptr;
    draw_(resetScroll);
}

Task<> StoreListing::Buy(std::string productId, bool skipConfirmation, std::function<void()> onBought) {
    // Held until the redraw is done, longer than the helper's own lock, so a tap in between starts
    // no second purchase.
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
