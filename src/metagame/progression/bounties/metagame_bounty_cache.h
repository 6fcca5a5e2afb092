#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The board of bounties.
class MetagameBountyCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
