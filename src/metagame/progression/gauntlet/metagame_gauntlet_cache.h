#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The present run through the gauntlet.
class MetagameGauntletCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
