/*
 * Holds the rules that the gym's manual and proposed ascensions share: how many heroes a tier
 * takes, whether a planned ascension still holds, and how the risen hero would look. A plan keeps
 * pointers from the time it was made, so the check looks each hero up again by id and judges
 * those.
 */
#include "ui/screens/facilities/gym/ascension_info.h"

#include <algorithm>

#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/hero/hero_enricher.h"
#include "metagame/heroes/hero/hero_rules.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"

namespace ui {

std::vector<std::string> AscensionInfo::GetHeroIds() const {
    std::vector<std::string> ids = {CurrentHero->Id()};
    for (const metagame::HeroPtr& merged : MergedHeroes) ids.push_back(merged->Id());
    return ids;
}

int CountHeroesToMerge(const metagame::Hero& hero) {
    // Tested before the config is dereferenced below: a hero without a next step may have none.
    if (hero.IsMaxTier() || !hero.TierConfig()) return 0;
    const auto& tier = *hero.TierConfig();
    const bool isKnownRule = tier.NextRule == "same" || tier.NextRule == "any";
    // With the rule "any" and an amount of 2 the answer is 2. An amount of 3 exceeds
    // MaxMergedHeroes and gives 0, as does an unknown rule.
    return isKnownRule && tier.NextAmount >= 1 && tier.NextAmount <= MaxMergedHeroes ? tier.NextAmount : 0;
}

bool IsStillPossible(const AscensionInfo& ascension, const metagame::MetagameProvider& provider) {
    const metagame::MetagameHeroCache& owned = provider.HeroCache();
    const metagame::HeroPtr hero = owned.GetHero(ascension.CurrentHero->Id());
    // The empty list is refused by name: a hero that can't be lifted counts 0, which would match a
    // size of 0, and all_of is true for nothing.
    if (!hero || ascension.MergedHeroes.empty() || std::ssize(ascension.MergedHeroes) != CountHeroesToMerge(*hero))
        return false;
    return std::ranges::all_of(ascension.MergedHeroes, [&](const metagame::HeroPtr& merged) {
        const metagame::HeroPtr other = owned.GetHero(merged->Id());
        return other && metagame::CanConsume(*hero, *other);
    });
}

metagame::HeroPtr CreateFinalHero(const AscensionInfo& ascension, const metagame::MetagameProvider& provider) {
    const metagame::Hero& current = *ascension.CurrentHero;
    const auto hero = std::make_shared<metagame::Hero>();
    hero->SetItemInfoId(current.HeroKey());
    hero->SetBaseLevel(current.BaseLevel());
    // One tier above the current one, so the caller must pass a hero that has a next tier. Key,
    // level and tier are set before the enricher runs on them.
    hero->SetTier(static_cast<metagame::TierType>(current.TierNum() + 1));
    metagame::PlayerHeroEnricher(provider).EnrichHero(*hero, current.BaseLevel());
    return hero;
}

}  // namespace ui
