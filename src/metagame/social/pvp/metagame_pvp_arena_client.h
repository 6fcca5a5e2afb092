/*
 * Binds the shared PvP client to the arena, which settles its routes, feature flag, badges and
 * cache.
 */
#pragma once

#include "metagame/social/pvp/metagame_pvp_client.h"

namespace metagame {

class MetagamePvPArenaClient final : public MetagamePvPClient {
public:
    explicit MetagamePvPArenaClient(MetagameProvider& provider)
        : MetagamePvPClient(provider, battle::MatchType::PvpArena) {}
};

}  // namespace metagame
