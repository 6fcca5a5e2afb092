#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The floors reached in the towers of the factions.
class MetagameFactionTowerCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
