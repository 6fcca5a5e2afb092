/*
 * Answers from the caches of the provider whether guilds deserve a hint; nothing is stored here,
 * so each call reflects the present state.
 */
#include "metagame/social/guild/guild_badges.h"

#include <algorithm>

#include "foundation/storage/local_persistence_player.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/social/guild/metagame_guild_cache.h"

namespace metagame {

bool GuildBadges::HasUnlockedGuild() const {
    return !provider_.GuildCache().HasGuild() && !provider_.LocalPersistence().HasOpenedGuildView();
}

bool GuildBadges::HasGuildNewApplications() const {
    return provider_.GuildCache().HasGuild() && !provider_.GuildCache().Applications().empty();
}

bool GuildBadges::HasGuildBossTrial() const {
    // One boss is enough. Unlocking counts for those who may manage the guild and have the points
    // for it; fighting needs an open boss and at least one try, since the remainder can fall below
    // zero.
    const MetagameGuildCache& guild = provider_.GuildCache();
    return guild.HasGuild() &&
           std::ranges::any_of(provider_.ConfigCache().GuildBossesConfig().Bosses, [&](const auto& boss) {
               return guild.CanUnlockGuildBoss(boss.first) ||
                      (guild.IsGuildBossUnlocked(boss.first) && guild.GetRemainingTrials(boss.first) >= 1);
           });
}

}  // namespace metagame
