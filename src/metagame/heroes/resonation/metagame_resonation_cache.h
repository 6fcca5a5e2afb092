#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The crystal that lifts heroes to a common level.
class MetagameResonationCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
