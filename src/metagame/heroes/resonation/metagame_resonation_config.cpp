#include "metagame/heroes/resonation/metagame_resonation_config.h"

#include <algorithm>
#include <iterator>

#include "metagame/framework/config/configuration.h"
#include "metagame/heroes/hero/hero_rules.h"

namespace metagame {

metagame::Currency MetagameResonationConfig::UnlockCostConfig::GetCost(std::int32_t currentCapacity,
                                                                       std::int32_t numberOfSlots) const {
    std::int64_t amount = 0;
    const std::int32_t last = std::max(1, static_cast<std::int32_t>(AmountByLevel.size())) - 1;
    for (std::int32_t slot = 0; slot < numberOfSlots; ++slot) {
        amount += AmountByLevel.at(static_cast<std::size_t>(std::clamp(currentCapacity - 1 + slot, 0, last)));
    }
    return {Currency, amount};
}

std::optional<MetagameResonationConfig::Change> MetagameResonationConfig::GetChange(const HeroList& heroes,
                                                                                    std::int32_t currentLevel) const {
    HeroList best;
    std::ranges::copy_if(heroes, std::back_inserter(best), [](const HeroPtr& hero) { return !hero->IsTrial(); });
    if (ResonatingNumberOfHeroes < 1) return std::nullopt;
    std::ranges::sort(best, [](const HeroPtr& a, const HeroPtr& b) { return IsAboveByTopBaseLevel(*a, *b); });

    Change change;
    change.Level = currentLevel;
    if (std::ssize(best) > ResonatingNumberOfHeroes) {
        change.Level = best[static_cast<std::size_t>(ResonatingNumberOfHeroes - 1)]->BaseLevel();
    }
    best.resize(std::min<std::size_t>(best.size(), 5));
    std::ranges::copy_if(best, std::back_inserter(change.Released),
                         [](const HeroPtr& hero) { return hero->IsResonated(); });
    if (change.Level == currentLevel && change.Released.empty()) return std::nullopt;
    return change;
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameResonationConfig>;
