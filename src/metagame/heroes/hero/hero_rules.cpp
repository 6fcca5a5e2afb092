/*
 * Decides which heroes count as best, which may be consumed and what currencies come back for
 * them. The functions work on their arguments alone and change no hero. The cash-back ones build
 * on each other: spent per level, then without empty amounts, then with the extras for retiring.
 */
#include "metagame/heroes/hero/hero_rules.h"

#include <algorithm>
#include <iterator>
#include <tuple>

#include "metagame/economy/currencies/currencies.h"
#include "metagame/heroes/hero/factions.h"

namespace metagame {

bool IsAboveByTopBaseLevel(const Hero& a, const Hero& b) {
    // With equal level and tier the greater id is above: "b" comes before "a".
    return std::tuple(a.BaseLevel(), a.Tier(), std::string_view(a.Id())) >
           std::tuple(b.BaseLevel(), b.Tier(), std::string_view(b.Id()));
}

HeroList GetTop5NonTrialHeroesByBaseLevel(const HeroList& heroes) {
    HeroList best;
    std::ranges::copy_if(heroes, std::back_inserter(best), [](const HeroPtr& hero) { return !hero->IsTrial(); });
    const auto count = std::min<std::ptrdiff_t>(5, std::ssize(best));
    std::ranges::partial_sort(best, best.begin() + count, [](const HeroPtr& a, const HeroPtr& b) {
        // Level and tier are swapped between the sides and ids are not, so the first two run
        // downwards and ids upwards: at equal level and tier "a" comes before "b", unlike in
        // IsAboveByTopBaseLevel.
        return std::tuple(b->BaseLevel(), b->Tier(), std::string_view(a->Id())) <
               std::tuple(a->BaseLevel(), a->Tier(), std::string_view(b->Id()));
    });
    best.resize(static_cast<std::size_t>(count));
    return best;
}

bool CanConsume(const Hero& hero, const Hero& other) {
    // Both heroes must be enriched, as the tier configuration and the factions come from there.
    if (!hero.TierConfig() || other.IsTrial() || other.Id() == hero.Id() || other.Faction() != hero.Faction())
        return false;
    const MetagameHeroConfig::TierConfig& tier = *hero.TierConfig();
    if (tier.NextRule == "same") return other.HeroKey() == hero.HeroKey() && other.Tier() == tier.NextReq;
    // "any" leaves the hero open but not the tier; rules other than "same" and "any" take every
    // tier, as in AscensionPool::HasEnoughFor.
    return tier.NextRule != "any" || other.Tier() == tier.NextReq;
}

std::vector<Currency> GetHeroSpentPerCurrency(const MetagameHeroConfig& config, std::int32_t baseLevel) {
    std::vector<Currency> spent;
    if (baseLevel < 1) return spent;
    return config.GetLevelUpCost(0, baseLevel);
}

std::vector<Currency> GetCashBackFromHeroSpentPerCurrency(const MetagameHeroConfig& config, std::int32_t baseLevel) {
    std::vector<Currency> cashBack = GetHeroSpentPerCurrency(config, baseLevel);
    std::erase_if(cashBack, [](const Currency& currency) { return currency.Amount() <= 0; });
    return cashBack;
}

std::vector<Currency> GetRetireCashBack(const MetagameHeroConfig& config, const HeroList& heroes) {
    std::vector<Currency> total;
    for (const HeroPtr& hero : heroes) {
        // The rarity is read from the configuration, so heroes that aren't enriched will do.
        if (!Rarities::IsCommon(config.GetHeroInfo(hero->HeroKey(), "RetireCashBack").Metadata.Rarity)) continue;
        std::ranges::copy(GetCashBackFromHeroSpentPerCurrency(config, hero->BaseLevel()), std::back_inserter(total));
        // Granted for each common hero whatever its level: two of them bring 10 Dust and 320
        // HeroCoins on top of their levels.
        total.emplace_back(Currencies::Dust, 5);
        total.emplace_back(Currencies::HeroCoins, 160);
    }
    return MergeCurrencies(total);
}

}  // namespace metagame
