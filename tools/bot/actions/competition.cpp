/*
 * Challenges other clubs in the two PvP modes and collects leaderboard goals. Both PvP actions go
 * through EnterPvP, which checks the teams, starts the coroutine Challenge and waits for it to
 * end. Challenge needs several answers in turn: the refreshed ladder, the opponents, then the
 * stages of the chosen one. It can stop after any of them, so true from EnterPvP means that a
 * challenge was tried, not that a battle began.
 */
#include "../action.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/currencies.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/social/leaderboard/metagame_leaderboard_client.h"
#include "metagame/social/leaderboard/metagame_leaderboard_goal_config.h"
#include "metagame/social/pvp/metagame_pvp_arena_cache.h"
#include "metagame/social/pvp/metagame_pvp_arena_client.h"
#include "metagame/social/pvp/metagame_pvp_legends_cache.h"
#include "metagame/social/pvp/metagame_pvp_legends_client.h"
#include "metagame/social/pvp/pvp_modes.h"

namespace bot {

using battle::MatchType;
using metagame::LeaderboardPlayer;

namespace {

// Turns a call with two callbacks into a task that can be awaited. A failure also sets a value, an
// empty list, since otherwise the wait would never end; Challenge then finds no opponent and
// stops. The callbacks hold their own copies of the source because this function may have returned
// when they run.
engine::Task<std::vector<LeaderboardPlayer>> GetOpponents(metagame::MetagamePvPClient& client) {
    const engine::CompletionSource<std::vector<LeaderboardPlayer>> source;
    client.GetPossibleOpponents(
        metagame::Unguarded([source](const auto& opponents) { source.SetValue(opponents); }),
        metagame::Unguarded([source](const std::string&) { source.SetValue(std::vector<LeaderboardPlayer>()); }));
    return source.Task();
}

// Looks at the ladder, chooses an opponent and fights them.
engine::Task<> Challenge(Player& player, MatchType mode) {
    const bool isArena = mode == MatchType::PvpArena;
    // Both arms of the conditional need one type, so the arena's client is cast to the shared base
    // and the other converts to it. The cache below is chosen the same way.
    auto& client =
        isArena ? static_cast<metagame::MetagamePvPClient&>(player->PvPArenaClient()) : player->PvPLegendsClient();
    const auto& cache =
        isArena ? static_cast<metagame::MetagamePvPCache&>(player->PvPArenaCache()) : player->PvPLegendsCache();
    auto refreshing = client.RefreshLeaderboard();
    const auto rewards = co_await refreshing;
    // The freeze time is read only after the refresh has ended. A ladder that freezes at this very
    // second already counts as frozen.
    if (!rewards || cache.Leaderboard()->UnixFreezeAt <= player->SafeClock().Now()) co_return;

    auto asking = GetOpponents(client);
    const std::vector<LeaderboardPlayer> opponents = co_await asking;
    const auto opponent = player.Pick(opponents);
    const auto ticket = isArena ? metagame::Currencies::PvPArenaTicket : metagame::Currencies::PvPLegendsTicket;
    // A free ticket or one held as a currency is enough, and each mode has its own currency.
    const bool canPay = cache.HasFreeTickets() || player->CurrenciesCache().GetCurrencyAmount(ticket) > 0;
    if (!opponent || !canPay) co_return;
    // Choosing the enemy is what yields the stages, so the fight can only follow a successful
    // answer.
    auto choosing = client.SetMatchEnemy(opponent->PlayerId);
    const auto stages = co_await choosing;
    if (stages) player.Fight(mode, stages.Data);
}

bool EnterPvP(Player& player, MatchType mode, bool isOpen) {
    if (!isOpen || !player.HasTeams(mode, metagame::GetPvPTeamCount(mode))) return false;
    const engine::Task<> challenge = Challenge(player, mode);
    // Each way out of Challenge finishes the task, so this condition comes true even when no fight
    // follows. The coroutine keeps a reference to the player, who has to outlive it.
    player.Await([challenge] { return challenge.IsDone(); });
    return true;
}

}  // namespace

const Actions competition({
    {"challenge a club in the arena",
     [](Player& player) {
         return EnterPvP(player, MatchType::PvpArena, player->FeatureFlagCache().IsPvPArenaEnabled());
     }},
    {"challenge a club in the legends",
     [](Player& player) {
         return EnterPvP(player, MatchType::PvpLegends, player->FeatureFlagCache().IsPvPLegendsEnabled());
     }},
    {"collect a goal of a leaderboard",
     [](Player& player) {
         const auto goals = player.Pick(player->ConfigCache().LeaderboardGoalConfig().LeaderboardGoals);
         if (!goals || !player->FeatureFlagCache().IsLeaderboardCampaignEnabled()) return false;
         player->LeaderboardClient().GetLeaderboardGoal(
             goals->LeaderboardKey,
             metagame::Unguarded([&player, key = goals->LeaderboardKey](const metagame::LeaderboardGoal& all,
                                                                        metagame::PlayerLeaderboardGoal own) {
                 // Goals are collected one by one by index: with 3 achieved, requests go out for
                 // 0, 1 and 2, and with none nothing is sent.
                 for (std::int32_t i = 0; i < all.AchievedGoals; ++i) {
                     player->LeaderboardClient().CollectLeaderboardGoal(key, i, own, {}, player.Failure());
                 }
             }),
             player.Failure());
         return true;
     }},
});

}  // namespace bot
