/*
 * Connects a PvPMode with the metagame: Cache and Client pick the arena's or the legends' object
 * from the provider and return it as the common base, so that one screen can serve both modes.
 * Standing puts the cached place into words.
 */
#include "ui/screens/competition/pvp/pvp_mode.h"

#include "foundation/localization/localization_extensions.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/social/pvp/metagame_pvp_arena_cache.h"
#include "metagame/social/pvp/metagame_pvp_arena_client.h"
#include "metagame/social/pvp/metagame_pvp_legends_cache.h"
#include "metagame/social/pvp/metagame_pvp_legends_client.h"

namespace ui {

metagame::MetagamePvPCache& PvPMode::Cache(metagame::MetagameProvider& provider) const {
    if (IsArena()) return provider.PvPArenaCache();
    return provider.PvPLegendsCache();
}

metagame::MetagamePvPClient& PvPMode::Client(metagame::MetagameProvider& provider) const {
    if (IsArena()) return provider.PvPArenaClient();
    return provider.PvPLegendsClient();
}

std::string PvPMode::Standing(metagame::MetagameProvider& provider, std::string otherwise) const {
    const metagame::MetagamePvPCache& cache = Cache(provider);
    // KnowsPlace goes first, as the leaderboard is dereferenced right after it. From the moment of
    // the finish on, the old place no longer counts.
    if (!cache.KnowsPlace() || cache.Leaderboard()->UnixFinishAt <= provider.SafeClock().Now()) return otherwise;
    return foundation::Localize("pvp_place_n", cache.Leaderboard()->CurrentPlayer.Position);
}

}  // namespace ui
