#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The live events that run for the player.
class MetagamePlayerEventsCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
