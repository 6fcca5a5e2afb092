/*
 * Moves points between two players when they battle. A battle counts as lost from its beginning,
 * and the data of that loss is kept with the player as unreported. When the result arrives, the
 * loss is taken back and the real outcome is applied to scores and records. If none arrives, the
 * loss stands, and RecordUnreported later lists it in the records. The objects at the end connect
 * this to the stages and outcomes of matches.
 */
#include "server/handlers/pvp/pvp_battles.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/numbers.h"
#include "engine/device/guid.h"
#include "metagame/economy/currencies/currencies.h"
#include "metagame/social/leaderboard/leaderboards.h"
#include "protocol/data_match.pb.h"
#include "protocol/has_pvp_arena_new_match_records_response.pb.h"
#include "protocol/routes/pvp_arena.h"
#include "protocol/routes/pvp_legends.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/match/match_outcome.h"
#include "server/handlers/match/stage_source.h"
#include "server/handlers/pvp/ladder.h"
#include "server/handlers/pvp/pvp_player.h"
#include "server/handlers/pvp/pvp_rules.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/route.h"

namespace server {

using battle::MatchType;

namespace {

// The better the beaten opponent, the more points move.
std::int64_t GetScoreDelta(std::int64_t score, std::int64_t opponentScore, bool hasWon) {
    constexpr double most = 40;
    constexpr double scale = 400;  // with so many more points, one wins ten times out of eleven
    // The expected chance to win, from the difference in scores. Equal scores give 0.5, so 20
    // points move either way. Against somebody with 400 more it is 1/11: a win brings 36 and a
    // defeat costs 4.
    const double chance = 1 / (1 + std::pow(10, static_cast<double>(opponentScore - score) / scale));
    // At least one point moves. With 1200 more than the opponent, a win would round to 0.
    const std::int64_t moved = std::max(1, engine::ToInt32(std::round(most * (hasWon ? 1 - chance : chance))));
    return hasWon ? moved : -moved;
}

StageSource::Find FindStage(MatchType matchType) {
    return [matchType](RouteContext& context, std::int32_t matchIndex) {
        // A battle may end after the season froze.
        constexpr std::int64_t longestBattle = 30 * 60;
        Require(context.Now() < Ladder::Current(context, matchType).FreezesAt() + longestBattle,
                "A battle between two seasons");
        const auto& enemy = PvPPlayer(context, context.PlayerId(), matchType).Enemy();
        // The list is empty until an opponent is chosen and again after a battle is settled, so
        // any index fails then.
        Require(matchIndex >= 0 && matchIndex < enemy.datastageconfigs_size(), "No opponent was chosen");
        return StageSource::StageConfig(enemy.datastageconfigs(matchIndex));
    };
}

// As the player sees the battle, or as their opponent does.
protos::DataPvPArenaMatchRecord MakeRecord(RouteContext& context, const std::string& playerId,
                                           const std::string& opponentId, std::int64_t delta, bool hasWon) {
    const auto& opponent = context.Account(opponentId).Get<protos::AuthenticatePayload>().dataplayer();
    protos::DataPvPArenaMatchRecord record;
    record.set_playerid(playerId);
    record.set_opponentid(opponentId);
    record.set_haswon(hasWon);
    // The battle is always the doing of whoever sends the request, so the enemy's record gets
    // false.
    record.set_hasplayerstartedmatch(playerId == context.PlayerId());
    record.set_playerscoredelta(delta);
    record.set_unixplayedat(context.Now());
    // Only somebody who was attacked and lost may answer with a battle of their own.
    record.set_canplayagain(!record.hasplayerstartedmatch() && !hasWon);
    record.set_opponentusername(opponent.username());
    record.set_opponentbadgemask(opponent.clubbadgemask());
    return record;
}

void Remember(RouteContext& context, MatchType matchType, const std::string& matchId, const std::string& enemyId,
              std::int64_t playerDelta, std::int64_t enemyDelta, bool hasWon) {
    // MakeRecord reads the name and badge from the enemy's account; without one, neither side gets
    // a record.
    if (!context.HasAccount(enemyId)) return;
    protos::DataPvPArenaMatchRecord own = MakeRecord(context, context.PlayerId(), enemyId, playerDelta, hasWon);
    protos::DataPvPArenaMatchRecord theirs = MakeRecord(context, enemyId, context.PlayerId(), enemyDelta, !hasWon);
    own.set_matchid(matchId);
    theirs.set_matchid(matchId);
    PvPPlayer(context, context.PlayerId(), matchType).AddRecord(own);
    PvPPlayer enemy(context, enemyId, matchType);
    enemy.AddRecord(theirs);
    // Only the enemy is told, as the player was there.
    enemy.SetHasNewRecords(true);
    protos::HasPvPArenaNewMatchRecordsResponse news;
    news.set_hasnewmatchrecords(true);
    matchType == MatchType::PvpArena ? context.Push<routes::HasPvPArenaNewMatchRecordsPush>(enemyId, news)
                                     : context.Push<routes::HasPvPLegendsNewMatchRecordsPush>(enemyId, news);
}

// By how much the scores of the player and of the enemy have changed. The winner gets no more than the loser has.
std::pair<std::int64_t, std::int64_t> MovePoints(RouteContext& context, Ladder& ladder, const std::string& enemyId,
                                                 bool hasWon) {
    // Both scores are read before either changes, since the amount depends on their difference.
    const std::int64_t delta = GetScoreDelta(ladder.GetScore(context.PlayerId()), ladder.GetScore(enemyId), hasWon);
    const std::string& loser = hasWon ? enemyId : context.PlayerId();
    // The loser comes first, because their score stops at 0 and this limits the gain. If 36 should
    // move but the loser has 10, this is -10 and the winner gets 10.
    const std::int64_t lost = ladder.AddScore(loser, -std::abs(delta));
    const std::int64_t won = ladder.AddScore(hasWon ? context.PlayerId() : enemyId, -lost);
    return hasWon ? std::pair(won, lost) : std::pair(lost, won);
}

void CountAsLost(RouteContext& context, MatchType matchType) {
    // Has to come first: the lines below overwrite the one place where an earlier unreported
    // battle is kept.
    RecordUnreported(context, matchType);
    PvPPlayer player(context, context.PlayerId(), matchType);
    Ladder ladder = Ladder::Current(context, matchType);
    records::UnreportedBattle& battle = player.Unreported();
    battle.set_match_id(engine::RandomGuid());
    battle.set_enemy_id(player.Enemy().datastageconfigs(0).enemyplayerid());
    battle.set_season(ladder.StartsAt());
    battle.set_began_at(context.Now());
    // Read before the points move, because this is the place that RestorePlace gives back.
    battle.set_place(ladder.GetPosition(context.PlayerId()));
    const auto [playerDelta, enemyDelta] = MovePoints(context, ladder, battle.enemy_id(), false);
    // What really moved is kept, not what was calculated, so that taking it back doesn't create
    // points.
    battle.set_player_delta(playerDelta);
    battle.set_enemy_delta(enemyDelta);
}

// The battle is reported, and counts as it was. Returns its id.
std::string TakeBackLoss(RouteContext& context, MatchType matchType) {
    // Empties the stored battle while reading it, so the same loss can't be taken back twice.
    const records::UnreportedBattle battle =
        std::exchange(PvPPlayer(context, context.PlayerId(), matchType).Unreported(), {});
    if (battle.match_id().empty()) return engine::RandomGuid();
    // The season in which the battle began, which may no longer be the current one when the result
    // arrives.
    Ladder ladder(context, matchType, battle.season());
    // An enemy who has lost the points since can't give them back.
    ladder.TakeBack(context.PlayerId(), ladder.TakeBack(battle.enemy_id(), battle.enemy_delta()));
    // Repairs the places if a midnight was settled during the battle; otherwise it finds nothing
    // to change.
    ladder.RestorePlace(context.PlayerId(), battle.place(), battle.began_at());
    return battle.match_id();
}

MatchOutcome::Settle Settle(MatchType matchType) {
    return [matchType](RouteContext& context, const StageSource::StageConfig& stage, protos::DataMatchResult& result) {
        const std::string& enemyId = stage.EnemyPlayerId;
        // Before MovePoints, so that the amount comes from the scores without the provisional
        // loss. The id is that of the loss, and the final record carries it too.
        const std::string matchId = TakeBackLoss(context, matchType);
        Ladder ladder = Ladder::Current(context, matchType);
        const auto [playerDelta, enemyDelta] = MovePoints(context, ladder, enemyId, result.homewon());
        protos::DataMatchResultLeaderboardScore& score = *result.mutable_dataleaderboardscore();
        score.set_leaderboardkey(std::string(metagame::Leaderboards::PvPArena));
        score.set_playerscoredelta(playerDelta);
        score.set_enemyscoredelta(enemyDelta);
        // Scores and position are read after the move, so they show the new state.
        score.set_playerscore(ladder.GetScore(context.PlayerId()));
        score.set_enemyscore(ladder.GetScore(enemyId));
        score.set_playerposition(ladder.GetPosition(context.PlayerId()));
        Remember(context, matchType, matchId, enemyId, playerDelta, enemyDelta, result.homewon());
        // The opponent is used up: another battle needs a new choice.
        PvPPlayer(context, context.PlayerId(), matchType).Enemy().Clear();

        if (matchType == MatchType::PvpArena) {
            NotifyQuestStep(context, "reach_arena_of_heroes_points", score.playerscore());
        }
        // A defeat brings no rewards; the points have moved in either case.
        return result.homewon() ? PvPRules::Get(context).GetMode(matchType).WinRewards
                                : std::vector<metagame::Reward>();
    };
}

}  // namespace

void RecordUnreported(RouteContext& context, MatchType matchType) {
    records::UnreportedBattle& battle = PvPPlayer(context, context.PlayerId(), matchType).Unreported();
    // May be called as often as needed: the flag lets one battle into the records once.
    if (battle.match_id().empty() || battle.is_recorded()) return;
    battle.set_is_recorded(true);
    Remember(context, matchType, battle.match_id(), battle.enemy_id(), battle.player_delta(), battle.enemy_delta(),
             false);
}

void BeginPvPMatch(RouteContext& context, MatchType matchType, std::int32_t matchIndex) {
    // A series in the legends has several matches but costs one ticket and counts as one loss,
    // both at its first match.
    if (matchIndex > 0) return;
    CountAsLost(context, matchType);
    // Free tickets go first; a paid one is spent only when none is left.
    if (PvPPlayer(context, context.PlayerId(), matchType).UseFreeTicket()) return;
    const std::string_view ticket = matchType == MatchType::PvpArena ? metagame::Currencies::PvPArenaTicket
                                                                     : metagame::Currencies::PvPLegendsTicket;
    Spend(context, {std::string(ticket), 1});
}

const StageSource arenaStage(MatchType::PvpArena, FindStage(MatchType::PvpArena));
const StageSource legendsStage(MatchType::PvpLegends, FindStage(MatchType::PvpLegends));
const MatchOutcome arenaOutcome(MatchType::PvpArena, Settle(MatchType::PvpArena));
const MatchOutcome legendsOutcome(MatchType::PvpLegends, Settle(MatchType::PvpLegends));

}  // namespace server
