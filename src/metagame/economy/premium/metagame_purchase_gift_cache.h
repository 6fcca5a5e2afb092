#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// Gifts that purchases unlock.
class MetagamePurchaseGiftCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
