/*
 * Binds the shared PvP client to the legends, which settles its routes, feature flag, badges and
 * cache.
 */
#pragma once

#include "metagame/social/pvp/metagame_pvp_client.h"

namespace metagame {

class MetagamePvPLegendsClient final : public MetagamePvPClient {
public:
    explicit MetagamePvPLegendsClient(MetagameProvider& provider)
        : MetagamePvPClient(provider, battle::MatchType::PvpLegends) {}
};

}  // namespace metagame
