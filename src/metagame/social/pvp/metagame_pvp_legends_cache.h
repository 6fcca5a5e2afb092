/*
 * Binds the shared PvP cache to the legends, where the player's power is summed over three teams.
 */
#pragma once

#include "metagame/social/pvp/metagame_pvp_cache.h"

namespace metagame {

class MetagamePvPLegendsCache final : public MetagamePvPCache {
public:
    explicit MetagamePvPLegendsCache(MetagameProvider& provider)
        : MetagamePvPCache(provider, battle::MatchType::PvpLegends) {}
};

}  // namespace metagame
