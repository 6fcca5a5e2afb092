/*
 * Runs the shop of the mystic star event. The opener passes the event to Setup before presenting;
 * its key then selects both the event and the store section. StoreListing follows the store, the
 * currencies and the player events, and its callback redraws the header and the products, which is
 * the one way products reach the list. Row 0 explains where the coins drop, and the products come
 * after it, so rows and products are shifted by one throughout.
 */
#include "ui/screens/events/event_mystic_star_view_controller.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "ui/framework/parts/popup_buttons.h"
#include "ui/framework/screen.h"
#include "ui/screens/events/event_visit.h"
#include "ui/screens/store/purchase/store_feedback_view.h"
#include "ui/screens/store/purchase/store_listing.h"

namespace ui {
namespace {

// Opening and closing must report the same name. It isn't the name of the screen, so renaming one
// doesn't call for renaming the other.
constexpr const char* MysticStarAnalyticsName = "EventEggHunterPopupView";
constexpr float MysticStarHeaderHeight = 270, MysticStarRowHeight = 190;

}  // namespace

ELEMENT(EventMysticStarViewScrollTopContainer, Widget, idleRewards, gauntlet, sponsoredQuests, guildBoss)
ELEMENT(EventMysticStarScrollItem, Widget, itemView, costInfo, exchangeLimitText, collectedText, collectButton)
ELEMENT(EventMysticStarView, CanvasView, currencyInfo, infoButton, collectDurationText, eventDurationText, shelf,
        scroller)
SCREEN(EventMysticStarViewController, "EventMysticStarView")

void EventMysticStarViewScrollTopContainer::Setup(TipRegister& tips) const {
    // The amounts are written out here and not read from any config, so the tips don't follow a
    // change of the drops by themselves.
    tips.AddMessageTip(foundation::Localize("n_every_n_hours", 2, 2), *idleRewards);
    tips.AddMessageTip(foundation::Localize("n_per_stage", 2), *gauntlet);
    tips.AddMessageTip(foundation::Localize("n_per_quest", 1), *sponsoredQuests);
    tips.AddMessageTip(foundation::Localize("n_per_victory", 4), *guildBoss);
}

void EventMysticStarScrollItem::Setup(const metagame::StoreProduct& product, metagame::MetagameProvider& provider,
                                      TipRegister& tips) {
    IsAbout(product.Id);
    // Both calls of front() need a list that isn't empty. ShowProducts keeps that rule by dropping
    // products without a price or without items before any row is filled.
    itemView->Show(metagame::ProductRewardsToItems(provider, product).front(), tips.TipShower());
    const metagame::Currency price = metagame::GetPriceCurrencies(product).front();
    const std::int64_t balance = provider.CurrenciesCache().GetCurrencyByType(price.Type()).Amount();
    costInfo->Setup(balance, price, tips);
    exchangeLimitText->SetVisible(product.IsSupplyLimited);
    exchangeLimitText->SetKey("exchange_limit_n", product.Supply);
    // Exactly one of the two shows: the text once the supplies are used up, the button as long as
    // there are some.
    collectedText->SetVisible(!metagame::HasSupplies(product));
    collectButton->SetVisible(metagame::HasSupplies(product));
    // A balance equal to the price is enough: with a price of 50, the button is disabled at 49 and
    // primary at 50.
    collectButton->SetType(balance < price.Amount() ? ButtonType::Disabled : ButtonType::Primary);
}

EventMysticStarViewController::EventMysticStarViewController(EventMysticStarView& view, UIContext& context)
    : ViewControllerOf(view, context),
      listing_(AddComponent<StoreListing>(context, "EventMysticStarView", view.shelf, [this](bool) {
          ShowHeader();
          ShowProducts();
      })) {
    AddComponent<InfoButtonVcComponent>(*view.infoButton, "event_name_mystic_star",
                                        InfoButtonVcComponent::Keys{"event_mytic_star_info"});
    // Lengths and names must agree on row 0 being the header, and so must the fill function in
    // ShowProducts, which asks each cell for the matching type.
    view.scroller->SetCellLengths([](int index) { return index == 0 ? MysticStarHeaderHeight : MysticStarRowHeight; });
    view.scroller->SetCellNames(
        [](int index) { return index == 0 ? "EventMysticStarViewScrollTopContainer" : "EventMysticStarScrollItem"; });
    listing_.Follow(Provider().StoreCache());
    listing_.Follow(Provider().CurrenciesCache());
    listing_.Follow(Provider().PlayerEventsCache());
}

void EventMysticStarViewController::PresentImplementation() {
    // Without an event from Setup there is nothing to sell, so the screen closes before it reports
    // or marks anything.
    if (playerEvent_.Id.empty()) return Close();
    analytics::AnalyticsWrapper::OpenView(MysticStarAnalyticsName);
    MarkEventVisited(Provider(), playerEvent_);
    ShowHeader();
    listing_.Update();
}

void EventMysticStarViewController::DismissImplementation() {
    analytics::AnalyticsWrapper::CloseView(MysticStarAnalyticsName);
}

void EventMysticStarViewController::ShowHeader() {
    // It may have begun anew meanwhile.
    const metagame::PlayerEvent* event = Provider().PlayerEventsCache().TryGetPlayerEventByKey(playerEvent_.Key);
    if (event) playerEvent_ = *event;
    view_->currencyInfo->Setup(Provider().CurrenciesCache().GetCurrencyByType(metagame::Currencies::MysticStarCoin),
                               TipRegister(), TipPosition::Bottom);
    const std::int64_t now = Provider().SafeClock().Now();
    const auto show = [now](foundation::SmartText& label, std::int64_t end, const char* running, const char* over) {
        // The time left never goes below zero: with an end of 1000 it is 60 at 940, and 0 at 1000
        // and after. At 1000 itself the running text still shows; the other one comes a second
        // later.
        label.SetKey(now > end ? over : running, foundation::ToTimerShort(std::max(end, now) - now));
    };
    show(*view_->collectDurationText, playerEvent_.DropEnd, "collect_duration_n", "collect_finished");
    show(*view_->eventDurationText, playerEvent_.EventEnd, "event_duration_n", "event_finished");
    if (now > playerEvent_.DropEnd)
        TipRegister().AddMessageTip("event_will_not_drop_coins", *view_->collectDurationText, TipPosition::Bottom);
}

void EventMysticStarViewController::ShowProducts() {
    metagame::ProductList products = Provider().StoreCache().GetProductsBySectionId(playerEvent_.Key);
    // Dropped here because a row shows the first price and the first item without checking that
    // there is one.
    std::erase_if(products, [this](const modules::store::ProductRef& product) {
        return product->Price.Currencies.empty() || metagame::ProductRewardsToItems(Provider(), *product).empty();
    });
    // The function takes its own copy of the list, as the scroller may fill rows long after this
    // method has returned. A click keeps the product's id and not the reference to the product.
    const auto fill = [this, products](Widget& cell, int index) {
        if (index == 0) return cell.Owner().Get<EventMysticStarViewScrollTopContainer>()->Setup(TipRegister());
        // Row 1 shows product 0.
        const metagame::StoreProduct& product = *products[static_cast<std::size_t>(index - 1)];
        auto& row = *cell.Owner().Get<EventMysticStarScrollItem>();
        row.Setup(product, Provider(), TipRegister());
        row.WhenClicked(*row.collectButton, Guard([this, id = product.Id] { return listing_.Buy(id, true); }));
    };
    // One more than the products, for the header; with no products the header still shows.
    view_->scroller->Setup<Widget>(products.size() + 1, Guard(fill));
}

}  // namespace ui
