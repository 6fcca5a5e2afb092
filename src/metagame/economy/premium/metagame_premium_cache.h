#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The premium tracks that the player has bought.
class MetagamePremiumCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
