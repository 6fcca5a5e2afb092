#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The player's monthly cards.
class MetagameMonthlyCardCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
