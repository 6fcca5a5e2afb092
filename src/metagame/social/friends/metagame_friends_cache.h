#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// Friends, requests and gifts.
class MetagameFriendsCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
