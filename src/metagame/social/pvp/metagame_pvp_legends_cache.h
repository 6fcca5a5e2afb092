#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The league of legends against other players.
class MetagamePvPLegendsCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
