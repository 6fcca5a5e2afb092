/*
 * Takes a purchase from the tap to the rewards, and reloads the store until it is usable.
 * BuyProduct holds the lock while Purchase checks the product, asks the player, pays and
 * celebrates; then it tells the callbacks and the caller. The store's client may report success
 * and still send an error later, so Pay and Purchase share a Refusal through which such an error
 * breaks off the celebration. RefreshStore works apart from this and hides the shelf while it
 * waits.
 */
#include "ui/screens/store/purchase/store_view_controller_helper.h"

#include <algorithm>

#include "analytics/catalogue/analytics_wrapper.h"
#include "engine/core/frame_loop.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/items/items.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/economy/rewards/rewards_output.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/economy/store/metagame_store_client.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/popups/screens.h"
#include "ui/framework/popups/store_waiting_popup.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/purchase/buy_confirmation_popups.h"
#include "ui/screens/store/purchase/store_feedback_view.h"

namespace ui {

namespace {

using analytics::AnalyticsWrapper;
using metagame::IPaymentProvider;

// Seconds between two tries to load the store.
constexpr double FirstStorePause = 1, LongestStorePause = 30;

// Takes the analytics function as an argument, so that each step sends the same fields in the same
// order.
template <class Report>
void ReportStep(const Report& report, const std::string& viewName, const metagame::StoreProduct& product) {
    report(viewName, product.SectionId, product.Id, product.Price.SKU, product.IsIap(),
           metagame::ToAnalytics(metagame::GetRewards(product)));
}

// One name per line without a trailing break; a product without currencies gives an empty text.
std::string NameCurrencies(const metagame::StoreProduct& product) {
    std::string names;
    for (const metagame::Currency& currency : metagame::GetPriceCurrencies(product))
        names += (names.empty() ? "" : "\n") + foundation::Localize(metagame::GetNameLocalizationKey(currency));
    return names;
}

}  // namespace

// The celebration ends with it, and makes room for the reason.
struct StoreViewControllerHelper::Refusal {
    // Cancelled by the error handler in Pay; its token goes to ShowPurchase.
    CancellationSource Source;
    // Has to be set before Source is cancelled, because Purchase reads it once it sees the
    // cancellation.
    std::string Error;
    // Once this is false nobody waits for the token any more, and the handler in Pay shows a late
    // error itself.
    bool IsCelebrating = true;
};

StoreViewControllerHelper::StoreViewControllerHelper(std::string viewName, const Ref<StoreFeedbackView>& shelf)
    : viewName_(std::move(viewName)), shelf_(shelf) {}

StoreViewControllerHelper::StoreViewControllerHelper(std::string viewName) : viewName_(std::move(viewName)) {}

StoreViewControllerHelper::~StoreViewControllerHelper() = default;

Task<PurchaseResult> StoreViewControllerHelper::BuyProduct(std::string productId, bool skipConfirmation) {
    return BuyProduct(std::move(productId), Callbacks(), skipConfirmation);
}

Task<PurchaseResult> StoreViewControllerHelper::BuyProduct(std::string productId, Callbacks callbacks,
                                                           bool skipConfirmation) {
    Locker::Unlocker purchasing = purchasing_.LockIfAvailable();
    // Returns before the callbacks are reached, so OnFail isn't called for a purchase that never
    // started.
    if (!purchasing) co_return PurchaseResult{false, "error_store_is_purchasing"};
    const Task<PurchaseResult> purchase = Purchase(productId, callbacks.OnConfirm, skipConfirmation);
    const PurchaseResult result = co_await purchase;
    // Unlocked before the callbacks, so that they can start another purchase, and IsBuyingProduct
    // is already false for whatever they update.
    purchasing.Dispose();
    if (result.Success) {
        if (callbacks.OnSuccess) callbacks.OnSuccess();
    } else if (result.Error == IPaymentProvider::Canceled) {
        if (callbacks.OnCancel) callbacks.OnCancel();
    } else if (callbacks.OnFail) {
        callbacks.OnFail(result.Error);
    }
    co_return result;
}

Task<PurchaseResult> StoreViewControllerHelper::Purchase(std::string productId, std::function<void()> onConfirm,
                                                         bool skipConfirmation) {
    const Product product = Provider().StoreCache().GetProduct(productId);
    const std::string obstacle = Refuse(productId, product);
    if (!obstacle.empty()) co_return PurchaseResult{false, obstacle};
    ReportStep(AnalyticsWrapper::StoreIapProductClicked, viewName_, *product);

    // Without a question onConfirm isn't called either, nor is a confirmation reported.
    if (!skipConfirmation && !metagame::IsFree(*product)) {
        const Task<bool> asking = ShowConfirmationPopup(product);
        const bool isConfirmed = co_await asking;
        if (!isConfirmed) {
            ReportStep(AnalyticsWrapper::StoreIapConfirmationPopupCanceled, viewName_, *product);
            co_return PurchaseResult{false, IPaymentProvider::Canceled};
        }
        ReportStep(AnalyticsWrapper::StoreIapConfirmationPopupConfirmed, viewName_, *product);
        if (onConfirm) onConfirm();
    }

    // Shared, because the error handler given to the client may be called after this coroutine has
    // ended.
    const auto refusal = std::make_shared<Refusal>();
    const auto paying = Pay(product, refusal);
    const metagame::Result<metagame::RewardsOutput> paid = co_await paying;
    if (!paid) {
        ShowFailure(*product, paid.Error.Message);
        co_return PurchaseResult{false, paid.Error.Message};
    }
    const Task<> shown = ShowPurchase(product, paid.Data, refusal->Source.Token());
    try {
        co_await shown;
    } catch (const TaskCancelled&) {
        // Only the refusal's own cancellation is swallowed. Others, such as that of LifeToken, go
        // on to the caller.
        if (!refusal->Source.IsCancelled()) throw;
    }
    // Divides the errors between two places: those that came before are dealt with in the next
    // lines, later ones by the handler in Pay. No await may come between here and the check, or an
    // error could be lost.
    refusal->IsCelebrating = false;
    // Looks at the token and not at the exception, since the refusal may also arrive when the
    // celebration has just run to its end.
    if (!refusal->Source.IsCancelled()) co_return PurchaseResult{true};
    ShowFailure(*product, refusal->Error);
    co_return PurchaseResult{false, refusal->Error};
}

std::string StoreViewControllerHelper::Refuse(const std::string& productId, const Product& product) {
    // The section is sent as "-" for all three reasons, and the SKU as well when there is no
    // product.
    const auto report = [&](const char* reason) {
        AnalyticsWrapper::StoreIapPurchaseFailed(viewName_, "-", productId, product ? product->Price.SKU : "-",
                                                 product && product->IsIap(),
                                                 "product id '" + productId + "' " + reason);
    };
    // Has to come first, as the other checks dereference the product.
    if (!product) {
        report("not found");
        return "error_store_product_id_not_found";
    }
    if (!metagame::HasAvailability(*product, Provider().SafeClock().Now())) {
        report("has expired");
        Tips().ShowAlertMessageTip("product_not_available");
        return "error_store_product_has_expired";
    }
    if (!metagame::HasSupplies(*product)) {
        report("has no supplies");
        Tips().ShowAlertMessageTip("shop_card_sold_out");
        return "error_store_product_has_no_supplies";
    }
    return {};
}

Task<bool> StoreViewControllerHelper::ShowConfirmationPopup(Product product) {
    const ScreenTask<> making = CreateBuyConfirmation(Factory(), *product);
    const ScreenPtr<> popup = co_await making;
    // Filled before it is presented, so the player never sees it empty. The cast isn't checked:
    // whatever CreateBuyConfirmation makes has to implement IBuyConfirmation.
    popup.As<IBuyConfirmation>()->Setup(*product);
    const Task<bool> asking = Ask(popup);
    co_return co_await asking;
}

Task<metagame::Result<metagame::RewardsOutput>> StoreViewControllerHelper::Pay(Product product,
                                                                               std::shared_ptr<Refusal> refusal) {
    ScreenPtr<StoreWaitingPopupViewController> waiting;
    // Only real money gets the waiting popup; for other products the pointer stays empty and
    // nothing is closed below.
    if (product->IsIap()) {
        waiting = co_await CreateStoreWaitingPopupViewController(Factory());
        waiting->Setup("store_wait_purchase");
        co_await PresentStackPopup(waiting);
    }
    // Turns the client's two callbacks into one result to await. The first answer counts. If that
    // is a success, the purchase goes on, although an error may still follow.
    const CompletionSource<metagame::Result<metagame::RewardsOutput>> outcome;
    Provider().StoreClient().BuyProduct(
        product->Id, Guard([outcome](const metagame::RewardsOutput& rewards) { outcome.SetValue(rewards); }),
        Guard([this, outcome, product, refusal](const std::string& error) {
            // True if this is the first answer, which then ends the wait below as a failure.
            // Otherwise success has been reported before, and the error either breaks off the
            // celebration or, when that is over, is shown at once.
            if (outcome.SetValue(metagame::Error(error))) return;
            if (!refusal->IsCelebrating) return ShowFailure(*product, error);
            refusal->Error = error;
            refusal->Source.Cancel();
        }));
    const auto answered = outcome.Task();
    const metagame::Result<metagame::RewardsOutput> result = co_await answered;
    // Closed before the result is returned, so that it doesn't cover the rewards or the error.
    if (waiting) waiting->Close();
    co_return result;
}

Task<> StoreViewControllerHelper::ShowPurchase(Product product, metagame::RewardsOutput rewards,
                                               CancellationToken refused) {
    const Task<> introduced = Flow().Reward().TryShowNewHeroesIntro(LifeToken());
    co_await introduced;
    // The intro listens to LifeToken and not to the refusal, so a refusal that came meanwhile is
    // noticed here, before any rewards are shown.
    refused.ThrowIfCancelled();
    const Task<> shown = Rewards().ShowPopup(rewards, "", /*applyAvailabilityChecker=*/false, refused);
    co_await shown;
    // Without a popup, as the rewards have just been shown in one.
    Rewards().Play(rewards, /*showPopup=*/false, /*applyAvailabilityChecker=*/false);
    // Comes last, so that a purchase refused during the intro isn't reported as succeeded.
    ReportStep(AnalyticsWrapper::StoreIapPurchaseSucceeded, viewName_, *product);
}

void StoreViewControllerHelper::ShowFailure(const metagame::StoreProduct& product, const std::string& error) {
    // Reached when the payment provider's own sheet is declined, which can follow a confirmation
    // already reported. The player gets no message for it.
    if (error == IPaymentProvider::Canceled) {
        ReportStep(AnalyticsWrapper::StoreIapConfirmationPopupCanceled, viewName_, product);
    } else if (error == "error_store_enough_currency") {
        // A lack of currency gets a tip that names what is missing, but neither a popup nor a
        // failure event.
        Tips().ShowAlertMessageTip(foundation::Localize("insufficient_currencies", NameCurrencies(product)));
    } else {
        std::string message = foundation::Localize(error);
        // A restart wouldn't bring back a way to pay that isn't offered.
        if (error != IPaymentProvider::Unavailable)
            message += "\n\n" + foundation::Localize("store_try_restart_game_after_buy_failed");
        Popups().ShowErrorPopup(message).Forget();
        AnalyticsWrapper::StoreIapPurchaseFailed(viewName_, product.SectionId, product.Id, product.Price.SKU,
                                                 product.IsIap(), error);
    }
}

Task<> StoreViewControllerHelper::RefreshStore(bool forceRefresh, CancellationToken token) {
    metagame::MetagameStoreCache& store = Provider().StoreCache();
    // Doubles after each failure up to the longest: 1, 2, 4, 8, 16, then 30 seconds again and
    // again. The exchange below waits for the old value and stores the next.
    double pause = FirstStorePause;
    while (forceRefresh || store.IsLoading() || store.ShouldRefresh()) {
        // Repeated in each round, but a failure shown by the round before stays up, because
        // HideProducts shows loading only if no state is on display.
        if (shelf_) shelf_->HideProducts();
        // Lets a load that is already under way finish before asking for one.
        const Task<> settled = Until([&store] { return !store.IsLoading(); }, token);
        co_await settled;
        // The exchange uses up the force with the first request. If it stayed true, the loop would
        // never end, even with a fresh store.
        const auto refreshing =
            WithToken(Provider().StoreClient().RefreshStore(std::exchange(forceRefresh, false)), token);
        const metagame::Result<> refreshed = co_await refreshing;
        // Goes back to the condition instead of leaving, so the store itself decides whether it is
        // fresh enough.
        if (refreshed) continue;
        if (shelf_) shelf_->ShowFailure();
        co_await Delay(std::exchange(pause, std::min(2 * pause, LongestStorePause)), token);
    }
    // Also those that an earlier call has hidden before it was cancelled.
    if (shelf_ && shelf_->IsHiding()) shelf_->ShowProducts(token).Forget();
}

}  // namespace ui
