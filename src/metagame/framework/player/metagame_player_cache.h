#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

class MetagamePlayerCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
