/*
 * The moves of a bot player that concern mail and guilds, as a table of labels and lambdas. The
 * two mail moves return what HasAny says of the claim's result, the boss hunt returns what
 * HuntBoss does, and the guild moves check their conditions and then return true once the request
 * is made.
 */
#include "../action.h"
#include "battles.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/guild/metagame_guild_client.h"
#include "metagame/social/guild/metagame_guild_config.h"
#include "metagame/social/mailbox/metagame_mailbox_client.h"

namespace bot {

const Actions social({
    {"claim all mail", [](Player& player) { return player->MailboxClient().ClaimAll({}, player.Failure()).HasAny(); }},
    {"claim a piece of mail",
     [](Player& player) {
         const auto mail = player.Pick(player->MailboxCache().GetValidEntries(),
                                       [](const metagame::MailboxEntryPtr& entry) { return !entry->IsClaimed(); });
         return mail && player->MailboxClient().ClaimEntry((*mail)->Id, {}, player.Failure()).HasAny();
     }},
    {"found a guild",
     [](Player& player) {
         const bool isAllowed =
             player->FeatureFlagCache().IsGuildEnabled() && !player->GuildCache().HasGuild() &&
             player->CurrenciesCache().HasEnoughCurrency(player->ConfigCache().GuildConfig().CreationCost);
         if (!isAllowed) return false;
         // The letter is drawn once and repeated, so the name is something like KKKKK.
         player.Follow(player->GuildClient().CreateGuild(std::string(5, player.Between('A', 'Z')), 16513));
         return true;
     }},
    {"leave the guild for good",
     [](Player& player) {
         // Only an owner may disband the guild, and the draw mostly keeps even an owner from it,
         // so that guilds last a while.
         if (!player->GuildCache().IsOwner() || player.Chance(80)) return false;
         player.Follow(player->GuildClient().DisbandGuild());
         return true;
     }},
    {"hunt the guild's boss", [](Player& player) { return HuntBoss(player, "boss1"); }},
});

}  // namespace bot
