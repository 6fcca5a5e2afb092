/*
 * Proposes ascensions among copies of the same hero at the same tier. Eligible heroes are grouped,
 * each group is used up from both ends, and the results are sorted with the rarest first. The
 * order of the input decides who rises, as nothing here sorts the copies.
 */
#include "ui/screens/facilities/gym/auto_ascend_strategy.h"

#include <algorithm>
#include <map>
#include <string_view>
#include <tuple>

#include "metagame/heroes/hero/hero_rules.h"

namespace ui::AutoAscendStrategy {

std::vector<AscensionInfo> GetAscensionInfos(const metagame::HeroList& heroes) {
    std::map<std::pair<std::string_view, metagame::TierType>, metagame::HeroList> groups;
    for (const metagame::HeroPtr& hero : heroes) {
        if (!hero->IsTrial() && hero->IsAutoAscendable()) groups[{hero->HeroKey(), hero->Tier()}].push_back(hero);
    }

    std::vector<AscensionInfo> ascensions;
    for (const auto& [kind, copies] : groups) {
        const int amount = CountHeroesToMerge(*copies.front());
        // The copies share key and tier, so one pair stands for the whole group.
        if (amount == 0 || !metagame::CanConsume(*copies.front(), *copies.back())) continue;
        // Goes on while one riser and its full amount remain. Five copies A to E with an amount of
        // 2: A takes D and E, then B and C are left, and 2 > 2 ends it.
        for (auto first = copies.begin(), last = copies.end(); last - first > amount; ++first, last -= amount)
            ascensions.push_back({*first, metagame::HeroList(last - amount, last)});
    }
    // Highest rarity first, then tier, then base level; ties keep the order of the groups.
    std::ranges::stable_sort(ascensions, std::greater(), [](const AscensionInfo& ascension) {
        const metagame::Hero& hero = *ascension.CurrentHero;
        return std::tuple(hero.Rarity(), hero.Tier(), hero.BaseLevel());
    });
    return ascensions;
}

}  // namespace ui::AutoAscendStrategy
