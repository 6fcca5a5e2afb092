#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "metagame/heroes/hero/metagame_hero_config.h"
#include "ui/framework/forward.h"

namespace ui {

struct StargazingPrize {
    std::shared_ptr<metagame::IItem> Item;  // null for what can't be shown now
    std::int32_t Odd = 0;
    bool IsWish = false;
};

// All that a summon can bring, in the order of its odds, with the wished hero in the hero's place.
std::vector<StargazingPrize> GetStargazingPrizes(metagame::MetagameProvider& provider,
                                                 const metagame::MetagameHeroConfig::SummonConfig& summon,
                                                 const std::string& wishedHero);
// The few that the room shows off, as far as there are any at their places.
metagame::ListedItems GetShowcase(const std::vector<StargazingPrize>& prizes);

}  // namespace ui
