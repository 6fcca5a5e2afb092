#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The time consumables that the player holds.
class MetagameTimeConsumableCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
