/*
 * Binds the shared PvP cache to the arena, where the player's power comes from one team.
 */
#pragma once

#include "metagame/social/pvp/metagame_pvp_cache.h"

namespace metagame {

class MetagamePvPArenaCache final : public MetagamePvPCache {
public:
    explicit MetagamePvPArenaCache(MetagameProvider& provider)
        : MetagamePvPCache(provider, battle::MatchType::PvpArena) {}
};

}  // namespace metagame
