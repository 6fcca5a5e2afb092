/*
 * Begins battles in the campaign, the towers, the gauntlet, the forest and against guild bosses,
 * and takes chapter and forest progress further. An action asks the caches first whether the
 * battle is open and whether the teams for it exist, and returns false before any request goes out
 * when they say no. After that a stage config goes to player.Fight. CanClimb, RunThroughForest and
 * HuntBoss stand outside the unnamed namespace so that other sources can use them too.
 */
#include "battles.h"

#include <algorithm>

#include "../action.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"
#include "metagame/progression/match/metagame_match_client.h"
#include "metagame/progression/shooter/metagame_shooter_cache.h"
#include "metagame/progression/shooter/metagame_shooter_client.h"
#include "metagame/progression/shooter/metagame_shooter_config.h"
#include "metagame/progression/towers/metagame_faction_tower_cache.h"
#include "metagame/progression/towers/metagame_faction_tower_config.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/guild/metagame_guild_client.h"
#include "metagame/social/guild/metagame_guild_config.h"

namespace bot {

using battle::MatchType;

namespace {

bool FightNextStage(Player& player, MatchType mode) {
    // The stage comes first because its number of matches decides how many teams are needed. No
    // config for the player's stage id ends it with false.
    const auto* stage =
        player->ConfigCache().StagesConfig().GetStageConfig(mode, player->PlayerCache().GetStageId(mode));
    if (!stage || !player.HasTeams(mode, stage->GetNumberOfMatches())) return false;
    player.Fight(mode, *stage);
    return true;
}

}  // namespace

bool CanClimb(Player& player, MatchType mode) {
    const auto* tower = player->FactionTowerCache().TryGetFactionTower(mode);
    // The tower pointer is tested before its challenges are read. The stage config is tested here
    // too, which lets the action for faction towers dereference it without a test of its own. The
    // day of the week comes from SafeClock, like other times in the bot.
    return player->FeatureFlagCache().IsFactionTowerEnabled() && tower && tower->RemainingChallenges > 0 &&
           player->FactionTowerCache().GetStageConfig(mode) &&
           player->ConfigCache().FactionTowerConfig().IsValidWeekDay(tower->FactionName,
                                                                     player->SafeClock().GetSameDayOfWeek());
}

bool RunThroughForest(Player& player, std::int32_t stageId) {
    const auto* stage = player->ConfigCache().StagesConfig().GetStageConfig(MatchType::Shooter, stageId);
    // The null test on the stage has to stay ahead of IsStageAvailable, which reads stage->Stage.
    // Availability is measured by the campaign stage, not by how far the player is in the forest.
    if (!player->FeatureFlagCache().IsForestRunEnabled() || !stage ||
        !player->ConfigCache().ShooterConfig().IsStageAvailable(stage->Stage,
                                                                player->PlayerCache().CampaignStageId())) {
        return false;
    }
    // The stage is set as the one being played before the fight is begun; HuntBoss keeps the same
    // order.
    player.Follow(player->ShooterClient().SetPlayingShooterStage(stage->Id));
    player.Fight(MatchType::Shooter, *stage);
    return true;
}

bool HuntBoss(Player& player, const std::string& bossKey) {
    const auto& guild = player->GuildCache();
    // Questions about the boss are only asked once there is a guild, and Bosses.At below is only
    // reached with a key that the guild has unlocked.
    if (!guild.HasGuild() || !guild.IsGuildBossUnlocked(bossKey) || guild.GetRemainingTrials(bossKey) <= 0 ||
        !player.HasTeams(MatchType::Guild)) {
        return false;
    }
    player.Follow(player->GuildClient().SetPlayingGuildBoss(bossKey));
    player.Fight(MatchType::Guild, player->ConfigCache().GuildBossesConfig().Bosses.At(bossKey));
    return true;
}

const Actions battles({
    {"fight in the campaign",
     [](Player& player) {
         // A pending chapter holds the campaign back until the next action has advanced it, so
         // only one of these two can go ahead at a time.
         return !player->PlayerCache().PendingChapter() && FightNextStage(player, MatchType::Campaign);
     }},
    {"go on to the next chapter",
     [](Player& player) {
         if (!player->PlayerCache().PendingChapter()) return false;
         player->MatchClient().AdvanceChapter(player.Failure());
         return true;
     }},
    {"fight in the world tower",
     [](Player& player) {
         return player->FeatureFlagCache().IsWorldTowerEnabled() && FightNextStage(player, MatchType::WorldTower);
     }},
    {"fight in a faction's tower",
     [](Player& player) {
         // The tower is drawn before anyone asks whether it is open. If it is closed, the action
         // returns false and doesn't turn to the other one.
         const MatchType mode = player.Chance(50) ? MatchType::FactionTowerFire : MatchType::FactionTowerIce;
         if (!CanClimb(player, mode) || !player.HasTeams(mode)) return false;
         player.Fight(mode, *player->FactionTowerCache().GetStageConfig(mode));
         return true;
     }},
    {"fight in the gauntlet",
     [](Player& player) {
         // The stage is generated only for a gauntlet that exists and isn't finished, so these
         // tests must stay before the call.
         auto& gauntlet = player->GauntletCache();
         if (!player->FeatureFlagCache().IsGauntletEnabled() || !gauntlet.HasGauntlet() || gauntlet.HasFinished() ||
             !player.HasTeams(MatchType::Gauntlet)) {
             return false;
         }
         player.Fight(MatchType::Gauntlet, gauntlet.GenerateStageConfig());
         return true;
     }},
    {"run through the forest",
     [](Player& player) {
         const std::int32_t reached = player->PlayerCache().ForestRunStageId();
         // Picks among the last stages reached, with 6 as the lowest. With 10 reached the bounds
         // are 8 and 10, with 7 they are 6 and 7.
         return RunThroughForest(player, player.Between(std::max(6, reached - 2), reached));
     }},
    {"collect the forest's prizes",
     [](Player& player) {
         if (!player->ShooterCache().HasStarRewardToCollect()) return false;
         player->ShooterClient().CollectStarRewards({}, player.Failure());
         return true;
     }},
});

}  // namespace bot
