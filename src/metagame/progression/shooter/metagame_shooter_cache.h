#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The player's way through the shooter's stages.
class MetagameShooterCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
