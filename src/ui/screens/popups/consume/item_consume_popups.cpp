/*
 * Runs popups that share one view and differ in what they offer and how they use it up. Once a
 * Setup has accepted its type, it calls Show, which stores the currency type. SetupView then
 * builds the offer through GetOffer, at once and again when the currencies cache reports a change.
 * A click on confirm passes the slider's number to Consume, which calls the client for that kind
 * of item, and CloseIfUsedUp ends the popup when nothing is left.
 */
#include "ui/screens/popups/consume/item_consume_popups.h"

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/economy/store/metagame_store_client.h"
#include "metagame/economy/time_consumables/metagame_time_consumable_cache.h"
#include "metagame/economy/time_consumables/metagame_time_consumable_client.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "metagame/heroes/hero/metagame_hero_config.h"
#include "metagame/heroes/summon/summon_result.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/screen.h"
#include "ui/screens/summon/summon_failure.h"

namespace ui {

SCREEN(ItemConsumeShardViewController, "ItemConsumePopupView")
SCREEN(ItemConsumeCurrencyPopupViewController, "ItemConsumePopupView")
SCREEN(TimeConsumableItemViewController, "ItemConsumePopupView")

ItemConsumePopup::ItemConsumePopup(ItemConsumePopupView& view, UIContext& context) : ViewControllerOf(view, context) {
    OnClick(view.confirmButton, &ItemConsumePopup::OnConfirmClicked);
    AddCacheObserverCallback(Provider().CurrenciesCache(), &ItemConsumePopup::SetupView);
}

void ItemConsumePopup::Show(const std::string& currencyType) {
    currencyType_ = currencyType;
    SetupView();
}

void ItemConsumePopup::SetupView() {
    // The observer is registered in the constructor, so a change can arrive before Show has set a
    // type.
    if (currencyType_.empty()) return;
    view_->Setup(GetOffer(Provider().CurrenciesCache().GetCurrencyByType(currencyType_)), TipRegister());
}

Task<> ItemConsumePopup::OnConfirmClicked() {
    // Zero uses, as when too little is held for a single one, raise the tip and don't reach
    // Consume.
    if (view_->Uses() >= 1) return Consume(currencyType_, view_->Uses());
    Tips().ShowAlertMessageTip("not_enough_currency");
    return DoneTask();
}

void ItemConsumePopup::CloseIfUsedUp() {
    // Asks for less than one item, not for less than one use: with 30 shards left at 100 a summon,
    // the popup stays open.
    if (Provider().CurrenciesCache().GetCurrencyAmount(currencyType_) < 1) Close();
}

void ItemConsumePopup::Deliver(const metagame::RewardsOutput& rewards) {
    CloseIfUsedUp();
    Rewards().Play(rewards);
}

void ItemConsumeShardViewController::Setup(std::string summonType, bool showConsumeRatio) {
    const auto* summon = Provider().ConfigCache().HeroConfig().Summons.Find(summonType);
    // A summon type that the config lacks closes the popup before any field is changed.
    if (!summon) return Close();
    summonType_ = std::move(summonType);
    costPerSummon_ = summon->Cost.Amount;
    showConsumeRatio_ = showConsumeRatio;
    // Has to come last, because Show builds the offer at once and GetOffer reads the fields set
    // above.
    Show(summon->Cost.Currency);
}

ItemConsumePopupView::Offer ItemConsumeShardViewController::GetOffer(const metagame::Currency& held) const {
    return {.Item = held.Clone(),
            .ConsumePerUse = costPerSummon_,
            .MostUses = 100,  // the server refuses more at once
            .ShowConsumeRatio = showConsumeRatio_,
            .ConfirmText = "summon_label"};
}

Task<> ItemConsumeShardViewController::Consume(std::string, std::int64_t uses) {
    // Kept in a local so that it lasts until the coroutine ends, the showing of the heroes
    // included. A confirm that comes while it can't be had gets the tip instead of a summon.
    const auto busy = BeBusy();
    if (!busy) {
        Tips().ShowAlertMessageTip("processing_summon");
        co_return;
    }
    const Reply<metagame::SummonResult> reply;
    // The cast loses nothing, as MostUses holds the slider to 100.
    Provider().HeroClient().SimpleSummon(summonType_, static_cast<std::int32_t>(uses), reply.Success(),
                                         Guard(ExplainSummonFailure(reply)));
    const Task<metagame::SummonResult> answer = Call(reply.Task());
    const metagame::SummonResult result = co_await answer;
    const Task<> shown = ShowSummoned(result);
    co_await shown;
    // Unlike Deliver, which checks before it plays the rewards, this waits until the heroes and
    // their cash back have been shown.
    CloseIfUsedUp();
}

// Shows the heroes first and then what the retired ones paid back, and waits for each popup before
// it goes on. The result is taken by value so that the coroutine owns it across those waits.
Task<> ItemConsumeShardViewController::ShowSummoned(metagame::SummonResult result) {
    std::vector<metagame::Reward> cashBack;
    for (const metagame::SummonedHeroInfo& info : result.SummonedHeroInfos) {
        if (info.IsRetired) cashBack.insert(cashBack.end(), info.RetiredRewards.begin(), info.RetiredRewards.end());
    }
    co_await Flow().Reward().TryShowNewHeroesIntro();
    const metagame::HeroList heroes = result.GetReceivedHeroes();
    const Task<> heroesSeen = Rewards().ShowPopup(metagame::ListedItems(heroes.begin(), heroes.end()));
    co_await heroesSeen;

    const metagame::ListedItems resources = metagame::RewardEnricher(Provider()).ToItems(cashBack);
    const Task<> resourcesSeen = Rewards().ShowPopup(resources, "auto_retirement_resources_label");
    co_await resourcesSeen;
    // The popup above has already listed these resources, so they are played without a second one.
    Rewards().Play(resources, /*showPopup=*/false);
}

ItemConsumePopupView::Offer ItemConsumeCurrencyPopupViewController::GetOffer(const metagame::Currency& held) const {
    // The defaults of Offer do the rest: one item per use, no limit but the held amount, and
    // neither a ratio nor earnings on show.
    return {.Item = held.Clone()};
}

Task<> ItemConsumeCurrencyPopupViewController::Consume(std::string currencyType, std::int64_t uses) {
    Deliver(Provider().StoreClient().ConsumeCurrency(currencyType, {{.OptionKey = "", .Amount = uses}}, {}, {}));
    return DoneTask();
}

void TimeConsumableItemViewController::Setup(const std::string& itemType) {
    if (!Provider().TimeConsumableCache().GetTimeConsumableByType(itemType)) return Close();
    Show(itemType);
}

ItemConsumePopupView::Offer TimeConsumableItemViewController::GetOffer(const metagame::Currency& held) const {
    const metagame::MetagameTimeConsumableCache& cache = Provider().TimeConsumableCache();
    const auto consumable = cache.GetTimeConsumableByType(held.Type());
    // The cache is asked again on each redraw, so the consumable may be gone since Setup; the
    // plain currency then stands in for it.
    ItemConsumePopupView::Offer offer{.Item = consumable ? consumable->Clone() : held.Clone()};
    // Asks for the yield of one use, which the view multiplies: a reward of 500 shows as 1500 when
    // the slider is at 3.
    for (const metagame::Reward& reward : cache.GetRewards(held.Type(), 1))
        offer.EarnPerUse.emplace_back(reward.Type, reward.Amount);
    return offer;
}

Task<> TimeConsumableItemViewController::Consume(std::string currencyType, std::int64_t uses) {
    Deliver(Provider().TimeConsumableClient().ConsumeItem(currencyType, uses, {}, {}));
    return DoneTask();
}

}  // namespace ui
