/*
 * Prices slots and works out how the heroes set the shared level. Leaders and level both come from
 * one ranking that leaves out heroes on trial. GetChange only describes the outcome; applying it
 * is left to the caller.
 */
#include "metagame/heroes/resonation/metagame_resonation_config.h"

#include <algorithm>
#include <iterator>
#include <ranges>

#include "metagame/framework/config/configuration.h"
#include "metagame/heroes/hero/hero_rules.h"

namespace metagame {

namespace {

constexpr std::size_t LeaderCount = 5;

HeroList RankByLevel(const HeroList& heroes) {
    HeroList ranked;
    std::ranges::copy_if(heroes, std::back_inserter(ranked), [](const HeroPtr& hero) { return !hero->IsTrial(); });
    std::ranges::sort(ranked, [](const HeroPtr& a, const HeroPtr& b) { return IsAboveByTopBaseLevel(*a, *b); });
    return ranked;
}

}  // namespace

metagame::Currency MetagameResonationConfig::UnlockCostConfig::GetCost(std::int32_t currentCapacity,
                                                                       std::int32_t numberOfSlots) const {
    std::int64_t amount = 0;
    // At least 0, because clamp needs a lower bound no greater than the upper one; with an empty
    // list at() then throws.
    const std::int32_t last = std::max(1, static_cast<std::int32_t>(AmountByLevel.size())) - 1;
    for (std::int32_t slot = 0; slot < numberOfSlots; ++slot) {
        // With prices 10, 20 and 30, a capacity of 2 and three slots, the indices are 1, 2 and 3
        // cut to 2, so the amount is 20 + 30 + 30 = 80.
        amount += AmountByLevel.at(static_cast<std::size_t>(std::clamp(currentCapacity - 1 + slot, 0, last)));
    }
    return {Currency, amount};
}

HeroList MetagameResonationConfig::GetLeaders(const HeroList& heroes) {
    HeroList best = RankByLevel(heroes);
    best.resize(std::min(best.size(), LeaderCount));
    return best;
}

std::optional<MetagameResonationConfig::Change> MetagameResonationConfig::GetChange(const HeroList& heroes,
                                                                                    std::int32_t currentLevel) const {
    if (ResonatingNumberOfHeroes < 1) return std::nullopt;
    const HeroList best = RankByLevel(heroes);
    // Index of the last leader, whose base level is the one shared.
    const auto last = static_cast<std::size_t>(ResonatingNumberOfHeroes - 1);

    Change change;
    // A place among the leaders that is still free goes to a beginner.
    change.Level = last < best.size() ? best[last]->BaseLevel() : 1;
    // With five leading, five heroes in all, the last at 90 and a current level of 80, it stays
    // 80; a sixth hero lets it rise to 90.
    if (last + 1 >= best.size()) change.Level = std::min(change.Level, currentLevel);
    std::ranges::copy_if(best | std::views::take(LeaderCount), std::back_inserter(change.Released),
                         [](const HeroPtr& hero) { return hero->IsResonated(); });
    // A release alone is a change too, even at the same level.
    if (change.Level == currentLevel && change.Released.empty()) return std::nullopt;
    return change;
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameResonationConfig>;
