#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// Chat rooms and their messages.
class MetagameChatCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
