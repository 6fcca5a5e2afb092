#pragma once

#include "metagame/framework/metagame_cache.h"

namespace metagame {

// The player's quests.
class MetagameQuestCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;
};

}  // namespace metagame
