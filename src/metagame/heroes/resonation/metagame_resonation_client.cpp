/*
 * Changes the caches first and then sends the request, so the new state shows without waiting for
 * the server. Unlocking slots and starting to resonate are checked beforehand, and a failed check
 * leaves caches, quests and analytics untouched. Analytics are reported after the cache change and
 * so describe the new state.
 */
#include "metagame/heroes/resonation/metagame_resonation_client.h"

#include <algorithm>
#include <utility>

#include "analytics/catalogue/analytics_wrapper.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/hero/hero_rules.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/resonation/metagame_resonation_cache.h"
#include "metagame/heroes/resonation/metagame_resonation_config.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "protocol/base.pb.h"
#include "protocol/routes/resonation.h"
#include "protocol/set_hero_to_not_resonated.pb.h"
#include "protocol/set_hero_to_resonated.pb.h"
#include "protocol/unlock_resonation_slot.pb.h"

namespace metagame {

using analytics::AnalyticsWrapper;

namespace {

// The caller picks the list: the capacity check leaves out heroes on trial, while the analytics
// count among all heroes.
std::int64_t CountResonated(const HeroList& heroes) {
    return std::ranges::count_if(heroes, [](const HeroPtr& hero) { return hero->IsResonated(); });
}

// Shared by both hero events, which take the same arguments. It has to run after the cache change,
// since it counts the resonated heroes itself. For an unknown id there is no event, though the
// callers still send their request.
template <class Event>
void Report(const Event& event, const MetagameProvider& provider, const std::string& heroId) {
    const HeroPtr hero = provider.HeroCache().GetHero(heroId);
    if (!hero) return;
    HeroList best = provider.HeroCache().GetAllHeroes();
    std::ranges::sort(best, [](const HeroPtr& a, const HeroPtr& b) { return IsAboveByTopBaseLevel(*a, *b); });
    // Without the minimum, a player with three heroes would get two empty entries.
    best.resize(std::min<std::size_t>(best.size(), 5));
    event(hero->HeroKey(), hero->BaseLevel(), provider.ResonationCache().Capacity(),
          CountResonated(provider.HeroCache().GetAllHeroes()), best);
}

}  // namespace

void MetagameResonationClient::UnlockSlot(std::int32_t numberOfSlots, SuccessCallback success,
                                          FailureCallback failure) {
    const MetagameResonationConfig& config = Provider().ConfigCache().ResonationConfig();
    MetagameCurrenciesCache& currencies = Provider().CurrenciesCache();
    MetagameResonationCache& cache = Provider().ResonationCache();
    // Depends on the capacity before the unlock, so it has to be worked out ahead of
    // OptUnlockSlot.
    Currency price = config.UnlockCost.GetCost(cache.Capacity(), numberOfSlots);
    if (!currencies.HasEnoughCurrency(price)) {
        // The fallback cost is that of exactly one slot, so a larger purchase can't switch to it.
        if (numberOfSlots > 1) return Fail(failure, "Not enough currency");
        price = config.GetUnlockSlotFallbackCost(cache.Capacity());
        if (!currencies.HasEnoughCurrency(price)) return Fail(failure, "Not enough fallback currency");
    }
    currencies.SpendCurrency(price, "UnlockResonationSlot");
    cache.OptUnlockSlot(numberOfSlots);
    Provider().QuestCache().OptNotifyStep("unlock_resonating_crystal_slot", 1);
    // The capacity already includes the new slots, and the type tells which of the two currencies
    // paid.
    AnalyticsWrapper::UnlockResonationSlot(cache.Capacity(), CountResonated(Provider().HeroCache().GetAllHeroes()),
                                           numberOfSlots, price.Type());
    protos::UnlockResonationSlotArgs args;
    args.set_numberofslots(numberOfSlots);
    Request<routes::UnlockResonationSlot>(args, std::move(success), std::move(failure));
}

void MetagameResonationClient::SetHeroToResonated(const std::string& heroId, SuccessCallback success,
                                                  FailureCallback failure) {
    // With a capacity of 3, two resonating heroes let a third in, and three make the call fail.
    if (CountResonated(Provider().HeroCache().GetAllNotTrialHeroes()) >= Provider().ResonationCache().Capacity()) {
        return Fail(failure, "error_set_hero_to_resonated_by_not_enough_capacity");
    }
    Provider().HeroCache().OptSetHeroToResonated(heroId);
    Provider().QuestCache().OptNotifyStep("resonate_hero", 1);
    Report(AnalyticsWrapper::SetHeroToResonated, Provider(), heroId);
    protos::SetHeroToResonatedArgs args;
    args.set_heroid(heroId);
    Request<routes::SetHeroToResonated>(args, std::move(success), std::move(failure));
}

void MetagameResonationClient::SetHeroToNotResonated(const std::string& heroId, SuccessCallback success,
                                                     FailureCallback failure) {
    // Giving up a place needs no check of the capacity.
    Provider().HeroCache().OptSetHeroToNotResonated(heroId);
    Report(AnalyticsWrapper::SetHeroToNotResonated, Provider(), heroId);
    protos::SetHeroToNotResonatedArgs args;
    args.set_heroid(heroId);
    Request<routes::SetHeroToNotResonated>(args, std::move(success), std::move(failure));
}

}  // namespace metagame
