#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The heroes that the player has ever owned, with their stories.
class MetagamePortraitCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
