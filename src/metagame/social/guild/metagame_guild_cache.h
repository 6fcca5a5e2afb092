#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The player's guild.
class MetagameGuildCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
