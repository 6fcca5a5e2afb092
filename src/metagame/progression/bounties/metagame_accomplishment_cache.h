#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// What the player has achieved for good.
class MetagameAccomplishmentCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
