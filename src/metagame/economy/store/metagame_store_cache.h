#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The store's products and offers.
class MetagameStoreCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
