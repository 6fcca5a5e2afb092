/*
 * Shows a single deal as a page of the offer carousel, lets the player fill its slots and pick a
 * price, and buys it. ShowOffer loads product, metadata and remembered choice into deal_, from
 * which RefreshDeal and ShowPrices draw everything. A new price changes the choice only locally,
 * while a filled slot counts once the server has accepted it through Customize. ConfirmClicked
 * sends the choice again before it buys. Finished asks the carousel to look at its offers afresh,
 * whether the deal is gone, bought or merely changed.
 */
#include "ui/screens/store/contextual/contextual_deals_popup_view_controller.h"

#include <algorithm>

#include "foundation/audio/events.h"
#include "foundation/storage/local_persistence_player.h"
#include "foundation/storage/player_run.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/economy/store/metagame_store_client.h"
#include "ui/components/buttons/price_button.h"
#include "ui/components/sound.h"
#include "ui/components/time/countdown.h"
#include "ui/framework/screen.h"
#include "ui/screens/store/contextual/deal_reason.h"
#include "ui/screens/store/contextual/deal_slot_button.h"
#include "ui/screens/store/contextual/deal_slots_popup_view_controller.h"
#include "ui/screens/store/purchase/price.h"
#include "ui/screens/store/purchase/store_view_controller_helper.h"
#include "ui/screens/store/screens.h"

namespace ui {

namespace {

// The deal at one of its prices.
metagame::StoreProduct AtPrice(metagame::StoreProduct deal, const metagame::ContextualDealMetadata::Price& price,
                               const metagame::MetagameStoreCache& store) {
    // The deal is taken by value, so the product in the store cache keeps its own price. The
    // fallback has to follow the SKU, or the button could show the amount that belongs to another
    // price.
    deal.Price = {{}, price.SKU};
    for (const auto& currency : price.Currencies) deal.Price.Currencies.push_back({currency.Type(), currency.Amount()});
    deal.FallbackPrice = store.GetPriceForSku(price.SKU);
    return deal;
}

}  // namespace

ELEMENT(ContextualDealsPopupView, PreloadedView, dealName, dealHeader, dealDescription, dealEndsIn, slotsButtons,
        pricesContainer, pricesButtons, confirmButton)

ContextualDealsPopupViewController::ContextualDealsPopupViewController(ContextualDealsPopupView& view,
                                                                       UIContext& context)
    : ViewControllerOf(view, context), helper_(AddComponent<StoreViewControllerHelper>("ContextualDealsPopupView")) {
    // The position of a button is also the index of its slot, and is captured by value because the
    // handler outlives the loop.
    for (std::size_t i = 0; i < view.slotsButtons.size(); ++i)
        OnClick(view.slotsButtons[i], [this, i] { return OnSlotClicked(i); });
    for (std::size_t i = 0; i < view.pricesButtons.size(); ++i)
        OnClick(view.pricesButtons[i], [this, i] { SelectPrice(static_cast<std::int32_t>(i)); });
    OnClick(view_->confirmButton, &ContextualDealsPopupViewController::ConfirmClicked);
    // Any change of the store cache may have removed or altered the deal, so the carousel decides
    // anew. ConfirmClicked switches this off while a purchase runs.
    AddCacheObserverCallback(Provider().StoreCache(), [this] { Finished.Raise(); });
}

void ContextualDealsPopupViewController::PresentImplementation() {
    PlaySound(foundation::EVENTS::PLAY_SFX_OFFER_POPUP);
}

void ContextualDealsPopupViewController::ShowOffer(const std::string& productId) {
    const auto product = Provider().StoreCache().GetProduct(productId);
    // The deal has left the store since the carousel listed it. Nothing has been touched yet, so
    // deal_ still holds the previous one.
    if (!product) return Finished.Raise();
    deal_.Product = product;
    deal_.Metadata = metagame::ReadMetadata<metagame::ContextualDealMetadata>(product->Metadata);
    // A choice made earlier in this run comes back when the carousel returns to the deal. The
    // metadata must be read first, as the stored text is parsed against it.
    deal_.Selection = DealSelection::Parse(Provider().ThisRun().DealSelections[productId], deal_.Metadata);
    Provider().LocalPersistence().SetDealSeen(productId, true);
    view_->dealName->Owner().SetName(productId);

    const DealReason reason = DealReason::Of(deal_.Metadata.Reason, deal_.Metadata.ReasonData, Provider());
    // The ratio is a fraction: 0.25 becomes 25 in the title.
    view_->dealName->SetKey("deal_extra_title", product->DiscountRatio * 100);
    view_->dealHeader->SetText(reason.Header());
    view_->dealDescription->SetText(reason.Description());
    view_->dealEndsIn->SetVisible(product->IsTimeLimited);
    // It can be bought in its last second too.
    view_->dealEndsIn->Run(Provider().SafeClock(), product->AvailabilityEnd + 1, Guard([this] {
                               // A purchase that is under way when the time runs out is left
                               // alone; ConfirmClicked raises Finished itself once it is over.
                               if (!helper_.IsBuyingProduct()) Finished.Raise();
                           }));
    RefreshDeal();
}

void ContextualDealsPopupViewController::RefreshDeal() {
    const auto& slots = deal_.Slots();
    for (std::size_t i = 0; i < view_->slotsButtons.size(); ++i) {
        // Buttons beyond the number of slots are hidden, and so is the button of a slot without
        // options. Past this check, the slot can be indexed.
        const bool exists = i < slots.size() && !slots[i].empty();
        view_->slotsButtons[i]->SetVisible(exists);
        if (!exists) continue;
        const std::int32_t option = deal_.Selection.Slots[i];
        // Open is a marker and no index, so it has to be dealt with before the option is used to
        // look up a reward.
        if (option == DealSelection::Open) {
            view_->slotsButtons[i]->SetStateToAdd();
            continue;
        }
        const metagame::Reward& reward = slots[i][static_cast<std::size_t>(option)];
        view_->slotsButtons[i]->SetStateToGear(metagame::RewardEnricher(Provider()).ToItem(reward),
                                               slots[i].size() > 1);
    }
    ShowPrices();
}

void ContextualDealsPopupViewController::ShowPrices() {
    const auto& prices = deal_.Metadata.FlexPrice;
    const auto chosen = static_cast<std::size_t>(deal_.Selection.Price);
    // Valid only for an index below the number of prices. A deal without flexible prices has an
    // empty list and is shown at the price of the product itself.
    const auto atPrice = [&](std::size_t i) { return AtPrice(*deal_.Product, prices[i], Provider().StoreCache()); };
    // A single price leaves nothing to choose, so the row appears from two on.
    view_->pricesContainer->SetActive(prices.size() > 1);
    for (std::size_t i = 0; i < view_->pricesButtons.size(); ++i) {
        SmartButton& button = *view_->pricesButtons[i];
        button.SetVisible(i < prices.size());
        if (i < prices.size()) button.SetKey(metagame::GetPriceIap(atPrice(i)));
        button.SetType(i == chosen ? ButtonType::Secondary : ButtonType::Tertiary);
    }

    PriceButton& confirm = *view_->confirmButton;
    confirm.SetInteractable(!customizing_.IsLocked());
    // The order matters: while the server is being asked, the button waits, whatever the choice.
    // After that, an open slot turns it into a way to customize, and only a complete choice shows
    // a price.
    if (customizing_.IsLocked())
        confirm.SetPriceText("loading");
    else if (!deal_.Selection.IsComplete())
        confirm.SetPriceText("btn_customize");
    else
        ShowPrice(confirm, prices.empty() ? *deal_.Product : atPrice(chosen), Provider());
}

void ContextualDealsPopupViewController::SelectPrice(std::int32_t price) {
    // During a request the price must stand still, because Customize writes its own selection back
    // when the answer arrives and would undo a change made meanwhile.
    if (price == deal_.Selection.Price || customizing_.IsLocked()) return;
    // Each price has its own slots, so options picked for the old one mean nothing here and the
    // choice starts over. The server hears of it only in Customize.
    deal_.Selection = DealSelection::Default(deal_.Metadata, price);
    Provider().ThisRun().DealSelections[deal_.Product->Id] = deal_.Selection.ToText();
    RefreshDeal();
}

Task<> ContextualDealsPopupViewController::OnSlotClicked(std::size_t slot) {
    // A copy, since the carousel may put another deal into deal_ during any of the waits below. It
    // also keeps the reference to the options valid.
    const Deal asked = deal_;
    const auto& options = asked.Slots()[slot];
    // With one option there is nothing to pick, so the item is explained instead, even while a
    // request is running.
    if (options.size() == 1) co_return Tips().ShowItemPopupTip(metagame::RewardEnricher(Provider()).ToItem(options[0]));
    if (customizing_.IsLocked()) co_return;
    const auto popup = co_await CreateDealSlotsPopupViewController(Factory(), DismissCancellationToken());
    popup->Setup(asked.Slots(), asked.Selection, static_cast<int>(slot));
    const Task<bool> asking = Ask(popup);
    const bool hasChosen = co_await asking;
    if (!hasChosen) co_return;
    const Task<bool> customized = Customize(asked.Product->Id, popup->Selection());
    co_await customized;
}

Task<bool> ContextualDealsPopupViewController::Customize(std::string productId, DealSelection selection) {
    // Locked before ShowPrices, which reads the lock to show the button as loading.
    Locker::Unlocker pending = customizing_.LockIfAvailable();
    ShowPrices();
    const Reply<> reply;
    Provider().StoreClient().CustomizeBundle(productId, selection.Slots, selection.Price, reply.Success(),
                                             reply.Failure());
    const auto answered = TryCall(reply.Task());
    const metagame::Result<> taken = co_await answered;
    // Released by hand before RefreshDeal; held until the end of the method, the lock would leave
    // the button drawn as loading.
    pending.Dispose();
    // Kept under the product that was asked about, even if another is on view now, so the choice
    // is there when the player turns back to it.
    if (taken) Provider().ThisRun().DealSelections[productId] = selection.ToText();
    // The carousel may have turned to another deal.
    if (taken && deal_.Product->Id == productId) deal_.Selection = selection;
    RefreshDeal();
    co_return taken.Success;
}

Task<> ContextualDealsPopupViewController::ConfirmClicked() {
    const Deal asked = deal_;
    // The first press on an incomplete deal leads to the first slot that is still open, and buys
    // nothing. With slots filled, open, open, that is slot 1. After filling it the player has to
    // press again.
    if (!asked.Selection.IsComplete())
        co_return co_await OnSlotClicked(static_cast<std::size_t>(asked.Selection.FirstOpenSlot()));
    // The server may still hold what was chosen for another price, in another week or on another device.
    const bool hasChoice = asked.Metadata.FlexPrice.size() > 1 ||
                           std::ranges::any_of(asked.Slots(), [](const auto& options) { return options.size() > 1; });
    if (hasChoice) {
        const Task<bool> customizing = Customize(asked.Product->Id, asked.Selection);
        const bool isTaken = co_await customizing;
        // A refused choice ends here, as the purchase would otherwise deliver something other than
        // what is on the screen.
        if (!isTaken) co_return;
    }
    {
        // A bought deal leaves the carousel only when its rewards have been shown.
        const auto unobserved = DisableCacheObserverForThisMethod();
        const Task<PurchaseResult> purchase = helper_.BuyProduct(asked.Product->Id, true);
        co_await purchase;
    }
    // Makes up for the cache changes that went unobserved during the purchase, and runs after a
    // failed one too. A page that is no longer presented leaves the carousel as it is.
    if (IsPresented()) Finished.Raise();
}

}  // namespace ui
