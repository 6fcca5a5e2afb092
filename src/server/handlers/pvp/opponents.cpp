#include <algorithm>
#include <optional>
#include <set>

#include "metagame/heroes/deck/deck.h"
#include "protocol/get_pvp_arena_possible_opponents.pb.h"
#include "protocol/routes/pvp_arena.h"
#include "protocol/routes/pvp_legends.h"
#include "protocol/set_pvp_arena_match_enemy.pb.h"
#include "protocol/set_pvp_legends_match_enemy.pb.h"
#include "server/document_list.h"
#include "server/handlers/house/house_clubs.h"
#include "server/handlers/match/match_row.h"
#include "server/handlers/pvp/defence.h"
#include "server/handlers/pvp/ladder.h"
#include "server/handlers/pvp/pvp_battles.h"
#include "server/handlers/pvp/pvp_player.h"
#include "server/route.h"

namespace server {

using battle::MatchType;

namespace {

// Only who has saved a team for a mode can be fought in it.
DocumentList::Describe DescribeDefender(MatchType matchType) {
    return [matchType](Document& account) -> std::optional<DocumentList::Entry> {
        const auto& decks = account.Read<protos::AuthenticatePayload>().datadecks();
        if (std::ranges::count(decks, metagame::GetDeckKey(matchType), &protos::DataDeck::deckkey) == 0) return {};
        return DocumentList::Entry();
    };
}

const DocumentList arenaDefenders("arena defenders", "accounts", DescribeDefender(MatchType::PvpArena));
const DocumentList legendsDefenders("legends defenders", "accounts", DescribeDefender(MatchType::PvpLegends));

// The player's neighbours on the ladder, and a few others: on a small server they may have yet to enter this season.
std::vector<std::string> GetDefenders(RouteContext& context, MatchType matchType, const Ladder& ladder) {
    constexpr int few = 50;
    const DocumentList& defenders = matchType == MatchType::PvpArena ? arenaDefenders : legendsDefenders;
    std::set<std::string> ids;
    defenders.ForEach(context.Documents(), [&](const DocumentList::Entry& entry) {
        if (!IsHouseClub(entry.Id)) ids.insert(entry.Id);
        return ids.size() < few;
    });
    for (const Scoreboard::Entry& entry : ladder.GetNeighbours(context.PlayerId(), few)) {
        if (!IsHouseClub(entry.Id) && defenders.Contains(context.Documents(), entry.Id)) ids.insert(entry.Id);
    }
    return {ids.begin(), ids.end()};
}

// Some of those whose scores are near the player's own; each look brings others. Clubs of the house only fill up.
std::vector<Scoreboard::Entry> ChooseOpponents(RouteContext& context, MatchType matchType, const Ladder& ladder) {
    constexpr std::size_t near = 10;
    constexpr std::size_t wanted = 5;
    const std::int64_t score = ladder.GetScore(context.PlayerId());
    std::vector<Scoreboard::Entry> chosen;
    for (const std::vector<std::string>& ids : {GetDefenders(context, matchType, ladder), GetHouseClubIds(context)}) {
        std::vector<std::pair<std::int64_t, std::string>> candidates;
        for (const std::string& id : ids) candidates.emplace_back(std::abs(ladder.GetScore(id) - score), id);
        std::ranges::sort(candidates);
        std::vector<Scoreboard::Entry> found;
        for (const auto& [distance, id] : candidates) {
            if (found.size() == near) break;
            const bool canFight = id != context.PlayerId() && GetDefencePower(context, id, matchType) > 0;
            if (canFight) found.push_back({id, ladder.GetScore(id)});
        }
        std::ranges::shuffle(found, context.Random());
        found.resize(std::min(found.size(), wanted - chosen.size()));
        std::ranges::move(found, std::back_inserter(chosen));
    }
    std::ranges::sort(chosen, {}, [](const Scoreboard::Entry& entry) { return std::pair(-entry.Score, entry.Id); });
    return chosen;
}

auto GetPossibleOpponents(MatchType matchType) {
    return [matchType](RouteContext& context, const protos::DefaultArgs&) {
        PvPPlayer player = PvPPlayer::Enter(context, matchType);
        RecordUnreported(context, matchType);
        const Ladder ladder = Ladder::Current(context, matchType);
        protos::GetPvPArenaPossibleOpponentsResponse answer;
        std::vector<std::string> ids;
        for (const Scoreboard::Entry& entry : ChooseOpponents(context, matchType, ladder)) {
            *answer.add_dataplayers() = ShowPvPRank(context, matchType, entry, ladder.GetPosition(entry.Id));
            ids.push_back(entry.Id);
        }
        player.Offer(ids);
        *answer.mutable_dataplayerarena() = player.ShowTickets(ladder);
        return answer;
    };
}

std::vector<protos::DataStageConfig> GetEnemy(RouteContext& context, MatchType matchType, const std::string& enemyId) {
    // The season may have changed, or others been proposed meanwhile.
    Check(PvPPlayer::Enter(context, matchType).CanFight(enemyId), "pvp_opponent_gone");
    const std::vector<protos::DataStageConfig> defence = GetDefence(context, enemyId, matchType);
    Check(!defence.empty(), "profile_no_team");  // they may have lost their heroes meanwhile
    return defence;
}

// Both modes keep what the legends answer; the arena has one team.
protos::SetPvPLegendsMatchEnemyResponse Choose(RouteContext& context, MatchType matchType, const std::string& enemyId) {
    // The client's clock may be a little late.
    constexpr std::int64_t tolerance = 60;
    Check(context.Now() < Ladder::Current(context, matchType).FreezesAt() + tolerance, "season_has_finished");
    const std::vector<protos::DataStageConfig> defence = GetEnemy(context, matchType, enemyId);
    // Battles won against one opponent don't count against another.
    MatchRow(context, matchType).Drop();
    PvPPlayer player(context, context.PlayerId(), matchType);
    player.OfferAgain(enemyId);
    auto& enemy = player.Enemy();
    enemy.mutable_datastageconfigs()->Assign(defence.begin(), defence.end());
    return enemy;
}

}  // namespace

const Serve<routes::GetPvPArenaPossibleOpponents> arenaOpponents(GetPossibleOpponents(MatchType::PvpArena));
const Serve<routes::GetPvPLegendsPossibleOpponents> legendsOpponents(GetPossibleOpponents(MatchType::PvpLegends));

const Serve<routes::GetPvPArenaPreMatchEnemy> arenaPreMatch([](RouteContext& context,
                                                               const protos::SetPvPArenaMatchEnemyArgs& args) {
    protos::SetPvPArenaMatchEnemyResponse answer;
    *answer.mutable_datastageconfig() = GetEnemy(context, MatchType::PvpArena, args.enemyplayerid()).front();
    return answer;
});
const Serve<routes::GetPvPLegendsPreMatchEnemies> legendsPreMatch([](RouteContext& context,
                                                                     const protos::SetPvPArenaMatchEnemyArgs& args) {
    protos::SetPvPLegendsMatchEnemyResponse answer;
    const auto enemy = GetEnemy(context, MatchType::PvpLegends, args.enemyplayerid());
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
