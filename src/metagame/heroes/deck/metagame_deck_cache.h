#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The heroes that the player fields in each mode.
class MetagameDeckCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
