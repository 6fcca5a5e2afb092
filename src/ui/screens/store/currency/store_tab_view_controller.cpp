/*
 * Runs one shop tab from the cached store. UpdateView refreshes the store and then draws the
 * products, the hints and the refresh row from the caches. It runs when the store or the
 * currencies change, when the timer ends, after a purchase popup closes and after a paid reset. A
 * tap on a product opens its purchase popup, from which the heroes whom the gear would improve can
 * be listed. A paid reset asks first, and that question is withdrawn if the goods change
 * meanwhile.
 */
#include "ui/screens/store/currency/store_tab_view_controller.h"

#include <algorithm>
#include <limits>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/items/items.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/economy/store/metagame_store_client.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/gear/metagame_gear_config.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "ui/components/buttons/price_button.h"
#include "ui/components/frames/frame.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/components/time/countdown.h"
#include "ui/framework/screen.h"
#include "ui/screens/popups/items/item_list_popup_view_controller.h"
#include "ui/screens/popups/items/item_purchase_popup_view_controller.h"
#include "ui/screens/popups/screens.h"
#include "ui/screens/store/currency/gear_equip_info.h"
#include "ui/screens/store/currency/non_iap_store_item_view.h"
#include "ui/screens/store/purchase/store_feedback_view.h"
#include "ui/screens/store/purchase/store_view_controller_helper.h"

namespace ui {

using foundation::Localize;

StoreTabViewController::StoreTabViewController(StoreTabView& view, UIContext& context, const std::string& viewName,
                                               std::string sectionId, std::string currency)
    : TabViewController(view, context),
      sectionId_(std::move(sectionId)),
      currency_(std::move(currency)),
      helper_(AddComponent<StoreViewControllerHelper>(viewName, view.shelf)) {
    // Until the store is known.
    view.resetButton->SetVisible(false);
    view.refreshTimer->SetVisible(false);
    OnClick(view_->resetButton, &StoreTabViewController::OnResetClicked);
    AddCacheObserverCallback(Provider().StoreCache(), [this] { return UpdateView(false, false); });
    // The balance matters to the view as well: it colours the prices and goes into the reset
    // button.
    AddCacheObserverCallback(Provider().CurrenciesCache(), [this] { return UpdateView(false, false); });
}

std::string StoreTabViewController::Name() const {
    return Localize("store_tab_" + sectionId_);
}

std::string StoreTabViewController::Icon() const {
    // The amount has no meaning here; the currency is made only to look up its image.
    return metagame::GetUIAssetKey(metagame::Currency(currency_, 0));
}

Task<> StoreTabViewController::UpdateView(bool resetScroll, bool forceRefresh) {
    // Held until the coroutine ends, so that changes the refresh makes to the caches don't start
    // another update from within this one.
    const auto unobserved = DisableCacheObserverForThisMethod();
    co_await helper_.RefreshStore(forceRefresh, DismissCancellationToken());
    // The products come first, because they tell whether the hint about marked goods is needed.
    ShowHints(ShowProducts(resetScroll));
    ShowRefresh();
}

bool StoreTabViewController::ShowProducts(bool resetScroll) {
    metagame::ProductList products = Provider().StoreCache().GetProductsBySectionId(sectionId_);
    // What this version of the game can't show, it doesn't sell.
    std::erase_if(products, [this](const auto& product) {
        // The cell takes the first reward without a check, so an empty product must not get that
        // far.
        const std::vector<metagame::Reward> rewards = metagame::GetRewards(*product);
        return rewards.empty() || (rewards[0].Category == metagame::Categories::Gear &&
                                   !Provider().ConfigCache().GearConfig().FindGearInfo(rewards[0].Type));
    });
    // Goods that are sold out are never marked, even if they would improve a hero.
    const auto isMarked = [this](const modules::store::ProductRef& product) {
        return metagame::HasSupplies(*product) && !GetHeroesImprovedBy(*product, Provider()).empty();
    };
    // The callback holds its own copy of the products, so cells can still be filled after this
    // method has returned.
    view_->scrollerGrid->Setup<NonIapStoreItemView>(
        products.size(), resetScroll, Guard([=, this](NonIapStoreItemView& cell, int index) {
            const auto& product = products[static_cast<std::size_t>(index)];
            cell.Setup(*product, isMarked(product), Provider(),
                       Guard([this, product] { return OnProductClicked(product); }));
        }));
    // Looks at the whole section, so the hint also appears for marked goods that are scrolled out
    // of sight.
    return std::ranges::any_of(products, isMarked);
}

// A refresh time that differs from the remembered one means new goods, and cancelling then
// withdraws the question OnResetClicked may have open.
void StoreTabViewController::ShowRefresh() {
    const metagame::StoreOffer offer = Provider().StoreCache().GetStoreOffer(sectionId_);
    // Nobody pays for new goods that have come by themselves.
    if (std::exchange(refreshAt_, offer.UnixRefreshAt) != offer.UnixRefreshAt) resetQuestion_.Cancel();
    view_->resetButton->SetVisible(offer.HasResetCost());
    if (offer.HasResetCost()) {
        // The cost depends on the time, so it is worked out anew at each update.
        const metagame::Currency cost = offer.GetResetCost(Provider().SafeClock().Now());
        view_->resetButton->SetPrice(metagame::GetUIAssetKey(cost), cost.Amount(),
                                     Provider().CurrenciesCache().GetCurrencyAmount(cost.Type()));
    }
    // The largest value stands for an offer without a refresh time, which needs no timer.
    view_->refreshTimer->SetVisible(offer.UnixRefreshAt != std::numeric_limits<std::int64_t>::max());
    // At the end of the countdown the store is refreshed by force. The life token is tested first,
    // since the timer could fire when this controller is no longer there to update.
    view_->refreshTimer->RunAndRefresh(
        Provider().SafeClock(), [at = offer.UnixRefreshAt] { return at; },
        [this, life = LifeToken()] { return life.IsCancelled() ? DoneTask() : UpdateView(false, true); });
}

void StoreTabViewController::ShowHints(bool hasMarkedGear) {
    std::vector<std::string> hints;
    if (hasMarkedGear)
        hints.push_back(R"(<sprite="Currency" name="notificationBadge">  )" + Localize("goods_highlighted_label"));
    const metagame::MetagameConfigCache& configs = Provider().ConfigCache();
    // There may be no further stage that improves this section, or the config may not know it. In
    // both cases the hint is left out.
    const auto stageId = configs.StoreConfig().GetSectionNextProgressionCampaignStageId(
        sectionId_, Provider().PlayerCache().CampaignStageId());
    if (const auto* stage =
            stageId ? configs.StagesConfig().GetStageConfig(battle::MatchType::Campaign, *stageId) : nullptr)
        hints.push_back(Localize("complete_stage_n_to_discover_better_equipment", "#FF50C5", stage->StageCode()));
    // Also sent when empty, which silences the keeper and removes hints that no longer hold.
    view_->SetSpeechBubbleMessages(std::move(hints));
}

// Takes the product by value, because the coroutine goes on while the popup is open and the tab's
// list may be replaced meanwhile.
Task<> StoreTabViewController::OnProductClicked(modules::store::ProductRef product) {
    const auto busy = BeBusy();
    // A tap that comes while another is being handled ends here, so two popups can't open at once.
    if (!busy) co_return;
    // A purchase changes the store and the currencies. The tab is updated once at the end instead
    // of at each change behind the popup.
    const auto unobserved = DisableCacheObserverForThisMethod();
    const auto popup = co_await CreateItemPurchasePopupViewController(Factory(), DismissCancellationToken());
    popup->Setup(product->Id);
    // The search button is offered only if there is a hero to list.
    if (!GetHeroesImprovedBy(*product, Provider()).empty()) {
        const Ref<Frame> offer = popup->GetView().Owner().GetInChildren<Frame>(true);
        popup->SetupGearSearchButton(Guard([this, product, offer] { return ShowHeroesFor(product, offer); }));
    }
    const Task<bool> closed = Ask(popup);
    co_await closed;
    // Also when nothing was bought: the store may have changed while nobody looked.
    if (IsPresented()) UpdateView(false, false).Forget();
}

// Both popups are to be seen: the offer makes room for the heroes below it.
Task<> StoreTabViewController::ShowHeroesFor(modules::store::ProductRef gear, Ref<Frame> offer) {
    const auto popup = co_await CreateItemListPopupViewController(Factory(), DismissCancellationToken());
    popup->Setup("star_below_could_put_this_equipment", true, GetHeroesImprovedBy(*gear, Provider()));
    co_await PresentStackPopup(popup);
    if (offer) offer->MakeRoomFor(*popup->GetView().Owner().GetInChildren<Frame>(true));
    co_await popup->WaitDismiss(DismissCancellationToken());
    // Tested again after the wait, during which the purchase popup and its frame may have gone.
    if (offer) offer->TakeRoomBack();
}

Task<> StoreTabViewController::OnResetClicked() {
    const metagame::StoreOffer offer = Provider().StoreCache().GetStoreOffer(sectionId_);
    // The offer is read anew at the tap, and it may have lost its reset cost since the button was
    // drawn.
    if (!offer.HasResetCost()) co_return;
    const auto cost = std::make_shared<metagame::Currency>(offer.GetResetCost(Provider().SafeClock().Now()));
    // Tied to this controller's dismissal, so the question goes with the tab as well as when
    // ShowRefresh cancels it.
    resetQuestion_ = CancellationSource({DismissCancellationToken()});
    const Task<bool> asking = Popups().ShowSpendCurrencyPopup(
        Localize("spend_currency_to_refresh_store", foundation::ToLongNumber(cost->Amount(), true),
                 metagame::GetTextAssetTag(*cost)),
        cost, resetQuestion_.Token());
    const bool pays = co_await asking;
    if (!pays) co_return;

    // Not to be moved above the question: while that is open, cache changes must still reach
    // ShowRefresh, which withdraws it when new goods arrive.
    const auto unobserved = DisableCacheObserverForThisMethod();
    const auto resetting = TryCall(Provider().StoreClient().ResetOffer(sectionId_));
    const metagame::Result<> reset = co_await resetting;
    // Only a reset that worked takes the old goods away; after a failure they stay.
    if (reset) view_->shelf->HideProducts();
    // Updates after a failure too, but scrolls back to the start only for new goods.
    co_await UpdateView(reset.Success, false);
}

}  // namespace ui
