/*
 * Keeps the scores of one season in a scoreboard whose name is made of the mode and the season's
 * start, so every Ladder built for the same pair works on the same points. Current works out the
 * running season and fills it when it is still empty. Changes go through AddScore, which first
 * stores the places at the last midnight, and GetPositionAt reads those stored places later.
 * TakeBack and RestorePlace undo a change afterwards, the first in the scores and the second in
 * the stored places.
 */
#include "server/handlers/pvp/ladder.h"

#include <algorithm>

#include "foundation/time/date_time.h"
#include "foundation/time/safe_clock.h"
#include "metagame/heroes/deck/deck.h"
#include "metagame/social/leaderboard/leaderboards.h"
#include "protocol/data_pvp_arena.pb.h"
#include "server/handlers/earlier/earlier.h"
#include "server/handlers/house/house.h"
#include "server/handlers/house/house_clubs.h"
#include "server/handlers/leaderboard/show_rank.h"
#include "server/handlers/pvp/defence.h"
#include "server/handlers/pvp/pvp_rules.h"
#include "server/records/competition.pb.h"
#include "server/route.h"

namespace server {

namespace {

std::int64_t GetLength(RouteContext& context) {
    // At least one day, because Current divides by this length.
    return std::max<std::int64_t>(1, PvPRules::Get(context).SeasonDays) * foundation::SecondsPerDay;
}

std::string NameOfLadder(battle::MatchType matchType, std::int64_t startsAt) {
    return "pvp/" + std::string(metagame::GetDeckKey(matchType)) + "/" + std::to_string(startsAt);
}

}  // namespace

Ladder::Ladder(RouteContext& context, battle::MatchType matchType, std::int64_t startsAt)
    : context_(context),
      matchType_(matchType),
      startsAt_(startsAt),
      scores_(context.Documents(), NameOfLadder(matchType, startsAt)) {
    TakeOverLadder(context, NameOfLadder(matchType, startsAt), scores_);
}

Ladder Ladder::Current(RouteContext& context, battle::MatchType matchType) {
    // Day 0 of Unix time was a Thursday, so day 4 was a Monday. With seasons of 7 days and now on
    // day 20, (20 - 4) % 7 = 2, and the season began on day 18, a Monday too. Another length moves
    // the starts, and with them the names of the ladders.
    constexpr std::int64_t firstMonday = 4 * foundation::SecondsPerDay;
    const std::int64_t length = GetLength(context);
    Ladder ladder(context, matchType, context.Now() - (context.Now() - firstMonday) % length);
    if (ladder.GetBest(1).empty()) ladder.Begin();
    return ladder;
}

void Ladder::Begin() {
    const std::vector<std::string> ids = GetHouseClubIds(context_);
    // Score i goes to id i, so GetHouseClubIds has to keep the order of the clubs in House.
    for (std::size_t i = 0; i < ids.size(); ++i) scores_.Set({ids[i], House::Get(context_).Clubs[i].Score});
}

std::int64_t Ladder::FinishesAt() const {
    return startsAt_ + GetLength(context_);
}

std::int64_t Ladder::FreezesAt() const {
    return FinishesAt() - PvPRules::Get(context_).FreezeHours * 60 * 60;
}

std::int64_t Ladder::GetScore(const std::string& playerId) const {
    return scores_.Find(playerId).value_or(PvPRules::Get(context_).FirstScore);
}

std::int64_t Ladder::AddScore(const std::string& playerId, std::int64_t delta) {
    const std::int64_t before = GetScore(playerId);
    // With 15 points and a delta of -40 the score becomes 0 and the result is -15, which is what
    // callers must pass on.
    const std::int64_t after = std::max<std::int64_t>(0, before + delta);
    // Each look at the ladder comes by here, and most change nothing.
    if (scores_.Find(playerId) != after) {
        // Has to come before the new score is set, or the places of the ended day would already
        // contain today's change. A player without an entry differs from any number, so even a
        // delta of 0 enters them with the first score.
        SettleDays();
        scores_.Set({playerId, after});
    }
    return after - before;
}

std::int64_t Ladder::TakeBack(const std::string& playerId, std::int64_t delta) {
    const std::int64_t before = GetScore(playerId);
    const std::int64_t after = std::max<std::int64_t>(0, before - delta);
    // No SettleDays here, unlike in AddScore: a midnight that has passed unsettled is later
    // settled from the corrected scores.
    scores_.Set({playerId, after});
    return after - before;
}

void Ladder::RestorePlace(const std::string& playerId, std::int64_t place, std::int64_t changedAt) {
    Document* settled = context_.Documents().Find(NameOfSettledPlaces());
    if (!settled || place < 1) return;
    auto& midnights = *settled->Get<records::SettledPlaces>().mutable_midnights();
    // The first midnight after the change closes the day on which it happened.
    const auto next = std::ranges::find_if(midnights, [&](const auto& midnight) { return midnight.at() > changedAt; });
    if (next == midnights.end() || place > next->best_size()) return;
    auto& best = *next->mutable_best();
    if (const auto found = std::ranges::find(best, playerId); found != best.end())
        best.erase(found);
    else
        best.RemoveLast();
    *best.Add() = playerId;
    // The player was added at the end and now moves to their place, while the others shift down: A
    // B C D with D in place 2 becomes A D B C. The list keeps its length.
    std::rotate(best.begin() + place - 1, best.end() - 1, best.end());
}

std::string Ladder::NameOfSettledPlaces() const {
    return "pvp/" + std::string(metagame::GetDeckKey(matchType_)) + "/places/" + std::to_string(startsAt_);
}

void Ladder::SettleDays() {
    const std::int64_t midnight = std::min(foundation::SafeClock::Midnight(context_.Now()), FinishesAt());
    // On the first day of a season no day has ended yet.
    if (midnight <= startsAt_) return;
    auto& midnights =
        *context_.Documents().Open(NameOfSettledPlaces()).Get<records::SettledPlaces>().mutable_midnights();
    // A clock that once ran ahead has left some that have yet to come.
    while (!midnights.empty() && midnights.rbegin()->at() > midnight) midnights.RemoveLast();
    if (!midnights.empty() && midnights.rbegin()->at() == midnight) return;
    records::SettledPlaces::Midnight& settled = *midnights.Add();
    settled.set_at(midnight);
    for (const Scoreboard::Entry& entry : GetBest(PvPRules::Get(context_).GetMode(matchType_).LastOwnPosition())) {
        settled.add_best(entry.Id);
    }
}

std::int64_t Ladder::GetPositionAt(std::int64_t midnight, const std::string& playerId) const {
    if (Document* settled = context_.Documents().Find(NameOfSettledPlaces())) {
        for (const auto& each : settled->Read<records::SettledPlaces>().midnights()) {
            // Days without a change store nothing, so the next later midnight, or else the ladder
            // as it is now, still shows the same places. A player missing from a list of 100 gets
            // 101.
            if (each.at() < midnight) continue;
            return std::ranges::find(each.best(), playerId) - each.best().begin() + 1;
        }
    }
    return GetPosition(playerId);
}

std::vector<Scoreboard::Entry> Ladder::GetNeighbours(const std::string& playerId, std::int64_t onEachSide) const {
    // Also works for players without an entry, who are placed by the first score. With 3 before
    // them and 5 wanted on each side, the start is held at 0 and 11 entries are asked for.
    const std::int64_t before = scores_.CountBefore({playerId, GetScore(playerId)});
    return scores_.GetEntries(std::max<std::int64_t>(0, before - onEachSide), 2 * onEachSide + 1);
}

protos::DataPvPArenaLeaderboardPlayer ShowPvPRank(RouteContext& context, battle::MatchType matchType,
                                                  const Scoreboard::Entry& entry, std::int64_t position) {
    protos::DataPvPArenaLeaderboardPlayer player;
    *player.mutable_dataleaderboardplayer() = ShowRank(context, metagame::Leaderboards::PvPArena, entry, position);
    player.set_power(GetDefencePower(context, entry.Id, matchType));
    return player;
}

}  // namespace server
