#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// What the player has chosen and unlocked for summons.
class MetagamePlayerSummonCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
