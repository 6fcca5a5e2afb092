#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The faction whose heroes can be summoned now.
class MetagameFactionSummonCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
