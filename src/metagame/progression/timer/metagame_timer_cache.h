#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The rewards that gather while the player is away.
class MetagameTimerCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
