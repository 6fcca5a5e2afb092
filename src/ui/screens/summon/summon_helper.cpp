/*
 * Prices summons from the hero config and the cached balances, explains what stands in the way of
 * one, and sends the request. Summon checks neither balance nor hero slots, so a caller that wants
 * those answered first must ask HasEnoughCurrencyToSummon and CheckHasEnoughHeroSlots before it.
 * Slot questions and the gem offer go to two child components created in the constructor.
 */
#include "ui/screens/summon/summon_helper.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/items/items.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "ui/components/buttons/price_button.h"
#include "ui/framework/screen.h"
#include "ui/screens/heroes/common/hero_notices.h"
#include "ui/screens/popups/spend/gems_offer.h"
#include "ui/screens/store/screens.h"
#include "ui/screens/summon/summon_failure.h"

namespace ui {

using analytics::AnalyticsWrapper;
using foundation::Localize;

SummonHelper::SummonHelper() : notices_(AddComponent<HeroNotices>()), gemsOffer_(AddComponent<GemsOffer>()) {}

const metagame::MetagameHeroConfig::SummonConfig* SummonHelper::FindSummon(const std::string& summonType) const {
    return Provider().ConfigCache().HeroConfig().Summons.Find(summonType);
}

std::int64_t SummonHelper::Balance(const std::string& currencyType) const {
    return Provider().CurrenciesCache().GetCurrencyAmount(currencyType);
}

metagame::Currency SummonHelper::GetSummonCost(int summonAmount, const std::string& summonType) const {
    const auto* summon = FindSummon(summonType);
    // The balance is passed along because the cost may depend on what the player holds. An unknown
    // summon type yields a default Currency instead of a null dereference.
    return summon ? summon->GetCost(summonAmount, Balance(summon->Cost.Currency)) : metagame::Currency();
}

bool SummonHelper::HasEnoughCurrencyToSummon(const metagame::Currency& cost) const {
    // An exact match is enough: a balance of 50 pays a cost of 50.
    return Balance(cost.Type()) >= cost.Amount();
}

void SummonHelper::ShowOffer(PriceButton& button, int summonAmount, const std::string& summonType) const {
    const metagame::Currency cost = GetSummonCost(summonAmount, summonType);
    button.SetText(Localize("summon_n_label", summonAmount));
    button.SetPrice(metagame::GetUIAssetKey(cost), cost.Amount(), Balance(cost.Type()));
}

bool SummonHelper::HasFreeHeroSlot() const {
    return notices_.HasFreeHeroSlot();
}

Task<bool> SummonHelper::CheckHasEnoughHeroSlots() {
    return notices_.CheckHasHeroSlots(/*offersGym=*/true);
}

// Takes the cost by value, since the coroutine suspends and a reference could outlive the caller's
// object.
Task<> SummonHelper::ShowEnoughCurrency(metagame::Currency cost) {
    if (cost.Type() != metagame::Currencies::Hard) {
        Tips().ShowAlertMessageTip("not_enough_currency");
        co_return;
    }
    const Task<bool> answer = gemsOffer_.AskToBuy(cost);
    const bool buys = co_await answer;
    // Reported for both answers, and before the shop opens, so the event doesn't wait for the
    // purchase.
    AnalyticsWrapper::TransferOfficeCloseInsufficientCurrenciesPopup(buys);
    if (buys) co_await PresentStackPopup(CreateDiamondShopPopupViewController(Factory(), DismissCancellationToken()));
}

Task<std::optional<metagame::SummonResult>> SummonHelper::Summon(std::string summonType, int summonAmount) {
    // Lives in the coroutine frame, so it is still there when the callbacks answer after the
    // suspension.
    const Reply<metagame::SummonResult> reply;
    Provider().HeroClient().SimpleSummon(summonType, summonAmount, reply.Success(), Guard(ExplainSummonFailure(reply)));
    const auto answer = TryCall(reply.Task());
    metagame::Result<metagame::SummonResult> result = co_await answer;
    if (!result) co_return std::nullopt;
    co_return std::move(result.Data);
}

metagame::HeroList GetSummonedHeroes(const metagame::SummonResult& result) {
    metagame::HeroList heroes;
    for (const metagame::SummonedHeroInfo& info : result.SummonedHeroInfos) heroes.push_back(info.Hero);
    return heroes;
}

}  // namespace ui
