/*
 * Proposes opponents and lets the player look at one or choose one. The ids that are proposed are
 * stored with the player, and later requests accept an enemy only if CanFight agrees. A look
 * returns the enemy's defence and stores nothing of it, while a choice copies the defence into the
 * player's own data, where the battle later takes its stages from.
 */
#include "protocol/get_pvp_arena_possible_opponents.pb.h"
#include "protocol/routes/pvp_arena.h"
#include "protocol/routes/pvp_legends.h"
#include "protocol/set_pvp_arena_match_enemy.pb.h"
#include "protocol/set_pvp_legends_match_enemy.pb.h"
#include "server/handlers/match/match_row.h"
#include "server/handlers/pvp/choose_opponents.h"
#include "server/handlers/pvp/defence.h"
#include "server/handlers/pvp/ladder.h"
#include "server/handlers/pvp/pvp_battles.h"
#include "server/handlers/pvp/pvp_player.h"
#include "server/route.h"

namespace server {

using battle::MatchType;

namespace {

auto GetPossibleOpponents(MatchType matchType) {
    return [matchType](RouteContext& context, const protos::DefaultArgs&) {
        PvPPlayer player = PvPPlayer::Enter(context, matchType);
        // A battle begun and never reported enters the records here as lost, before new opponents
        // are proposed.
        RecordUnreported(context, matchType);
        const Ladder ladder = Ladder::Current(context, matchType);
        protos::GetPvPArenaPossibleOpponentsResponse answer;
        std::vector<std::string> ids;
        for (const Scoreboard::Entry& entry : ChooseOpponents(context, matchType, ladder)) {
            *answer.add_dataplayers() = ShowPvPRank(context, matchType, entry, ladder.GetPosition(entry.Id));
            ids.push_back(entry.Id);
        }
        // Without this, CanFight would have no trace of the opponents just shown, and GetEnemy
        // relies on it.
        player.Offer(ids);
        *answer.mutable_dataplayerarena() = player.ShowTickets(ladder);
        return answer;
    };
}

// Shared by looking and choosing. The result has at least one team, on which the callers for the
// arena rely when they take the first.
std::vector<protos::DataStageConfig> GetEnemy(RouteContext& context, MatchType matchType, const std::string& enemyId) {
    // The season may have changed, or others been proposed meanwhile.
    const bool canFight = PvPPlayer::Enter(context, matchType).CanFight(enemyId) && context.HasAccount(enemyId);
    Check(canFight, "pvp_opponent_gone");
    const std::vector<protos::DataStageConfig> defence = GetDefence(context, enemyId, matchType);
    Check(!defence.empty(), "profile_no_team");  // they may have lost their heroes meanwhile
    return defence;
}

// Both modes keep what the legends answer; the arena has one team.
protos::SetPvPLegendsMatchEnemyResponse Choose(RouteContext& context, MatchType matchType, const std::string& enemyId) {
    // The client's clock may be a little late.
    constexpr std::int64_t tolerance = 60;
    // With a freeze at 1000, a choice still passes at 1059 and fails at 1060.
    Check(context.Now() < Ladder::Current(context, matchType).FreezesAt() + tolerance, "season_has_finished");
    // Fetched before anything is dropped or stored, so an opponent who is gone doesn't cost the
    // player their present series.
    const std::vector<protos::DataStageConfig> defence = GetEnemy(context, matchType, enemyId);
    // Battles won against one opponent don't count against another.
    MatchRow(context, matchType).Drop();
    // Enter isn't needed again, since GetEnemy has just gone through it.
    PvPPlayer player(context, context.PlayerId(), matchType);
    player.OfferAgain(enemyId);
    auto& enemy = player.Enemy();
    // Replaces the whole list, so no team of an earlier opponent is left behind. The battle is
    // fought against this copy, even if the enemy changes their defence afterwards.
    enemy.mutable_datastageconfigs()->Assign(defence.begin(), defence.end());
    return enemy;
}

}  // namespace

const Serve<routes::GetPvPArenaPossibleOpponents> arenaOpponents(GetPossibleOpponents(MatchType::PvpArena));
const Serve<routes::GetPvPLegendsPossibleOpponents> legendsOpponents(GetPossibleOpponents(MatchType::PvpLegends));

const Serve<routes::GetPvPArenaPreMatchEnemy> arenaPreMatch([](RouteContext& context,
                                                               const protos::SetPvPArenaMatchEnemyArgs& args) {
    // The arena's answer has room for one team, so the first of the defence is taken.
    protos::SetPvPArenaMatchEnemyResponse answer;
    *answer.mutable_datastageconfig() = GetEnemy(context, MatchType::PvpArena, args.enemyplayerid()).front();
    return answer;
});
const Serve<routes::GetPvPLegendsPreMatchEnemies> legendsPreMatch([](RouteContext& context,
                                                                     const protos::SetPvPArenaMatchEnemyArgs& args) {
    protos::SetPvPLegendsMatchEnemyResponse answer;
    const auto enemy = GetEnemy(context, MatchType::PvpLegends, args.enemyplayerid());
    // The legends need all teams in their order, because a match is later found by its index in
    // this list.
    answer.mutable_datastageconfigs()->Assign(enemy.begin(), enemy.end());
    return answer;
});
const Serve<routes::SetPvPArenaMatchEnemy> setArenaEnemy([](RouteContext& context,
                                                            const protos::SetPvPArenaMatchEnemyArgs& args) {
    protos::SetPvPArenaMatchEnemyResponse answer;
    *answer.mutable_datastageconfig() = Choose(context, MatchType::PvpArena, args.enemyplayerid()).datastageconfigs(0);
    return answer;
});
const Serve<routes::SetPvPLegendsMatchEnemy> setLegendsEnemy([](RouteContext& context,
                                                                const protos::SetPvPArenaMatchEnemyArgs& args) {
    return Choose(context, MatchType::PvpLegends, args.enemyplayerid());
});

}  // namespace server
