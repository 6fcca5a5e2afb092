#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The arena against other players.
class MetagamePvPArenaCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
