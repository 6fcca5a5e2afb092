#include <algorithm>

#include "../action.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/guild/metagame_guild_client.h"
#include "metagame/social/guild/metagame_guild_config.h"
#include "metagame/social/mailbox/metagame_mailbox_client.h"

namespace bot {

namespace {

bool CanFightBoss(Player& player, const std::string& bossKey) {
    const auto& guild = player->GuildCache();
    const auto team = player->DeckCache().GetDeckHeroes(battle::MatchType::Guild, 0);
    return guild.HasGuild() && guild.IsGuildBossUnlocked(bossKey) && guild.GetRemainingTrials(bossKey) > 0 &&
           std::ranges::any_of(team, [](const metagame::HeroPtr& hero) { return hero != nullptr; });
}

}  // namespace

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
         player.Follow(player->GuildClient().CreateGuild(std::string(5, player.Between('A', 'Z')), 16513));
         return true;
     }},
    {"leave the guild for good",
     [](Player& player) {
         if (!player->GuildCache().IsOwner() || player.Chance(80)) return false;
         player.Follow(player->GuildClient().DisbandGuild());
         return true;
     }},
    {"hunt the guild's boss",
     [](Player& player) {
         const std::string bossKey = "boss1";
         if (!CanFightBoss(player, bossKey)) return false;
         player.Follow(player->GuildClient().SetPlayingGuildBoss(bossKey));
         player.Fight(battle::MatchType::Guild, player->ConfigCache().GuildBossesConfig().Bosses.At(bossKey));
         return true;
     }},
});

}  // namespace bot
