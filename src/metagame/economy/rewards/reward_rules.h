#pragma once

#include <algorithm>
#include <cstdint>
#include <iterator>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/economy/rewards/reward.h"
#include "metagame/heroes/gear/gear.h"
#include "metagame/heroes/hero/hero.h"

// What the game, which shows rewards at once, and its server, which gives them, have to see alike.
namespace metagame::RewardRules {

// Splits rewards into single heroes and pieces of gear. A hero has at least the tier at which its rarity begins; one on
// trial also keeps up with the player's best heroes, and its time begins now. `origin` tells whose reward names a hero
// that doesn't exist.
std::vector<Reward> SplitRewards(const std::vector<Reward>& rewards, const MetagameHeroConfig& config,
                                 const HeroList& bestHeroes, std::int64_t now, std::string_view origin);

// The tier of what some heroes wear, rounded down; 0 when they wear nothing.
std::int32_t GetAverageGearTier(const HeroList& heroes, const GearList& gears);
// What a hero on trial comes with: a piece for each slot, one tier above, as far enhanced as the given one can be.
GearList MakeTrialGears(const Reward& hero, const std::string& heroId, std::int32_t averageGearTier,
                        const MetagameHeroConfig& heroes, const MetagameGearConfig& gears);
// The game and its server each make that gear, and have to call it the same.
std::string GetTrialGearId(std::string heroId, std::string_view slot);

// What starts or counts something can't wait in a letter.
inline bool TakesEffectAtOnce(const Reward& reward) {
    constexpr std::string_view categories[] = {Categories::Profile, Categories::Premium, Categories::MonthlyCard,
                                               Categories::Season, Categories::SeasonMax};
    return std::ranges::find(categories, reward.Category) != std::end(categories);
}

}  // namespace metagame::RewardRules
