#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The player's heroes.
class MetagameHeroCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
