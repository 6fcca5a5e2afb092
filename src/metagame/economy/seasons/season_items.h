#pragma once

#include <cstdint>

#include "metagame/economy/items/iitem.h"

namespace metagame {

class MetagameProvider;
struct PlayerSeason;

// What a season's premium lane holds, as the offers that sell it show it: the steps from `start` up to, without, `end`;
// all of them; and those that the score has reached, which come at once when the lane is unlocked.
ListedItems GetPremiumItems(MetagameProvider& provider, const PlayerSeason& season, std::int64_t start,
                            std::int64_t end);
ListedItems GetAllPremiumItems(MetagameProvider& provider, const PlayerSeason& season);
ListedItems GetUnlockPremiumItems(MetagameProvider& provider, const PlayerSeason& season);

}  // namespace metagame
