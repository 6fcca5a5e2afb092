#include "server/handlers/pvp/ladder.h"

#include <algorithm>

#include "foundation/time/date_time.h"
#include "metagame/heroes/deck/deck.h"
#include "metagame/social/leaderboard/leaderboards.h"
#include "protocol/data_pvp_arena.pb.h"
#include "server/handlers/house/house.h"
#include "server/handlers/house/house_clubs.h"
#include "server/handlers/pvp/defence.h"
#include "server/handlers/pvp/pvp_rules.h"
#include "server/records/competition.pb.h"
#include "server/route.h"

namespace server {

namespace {

std::int64_t GetLength(RouteContext& context) {
    return std::max<std::int64_t>(1, PvPRules::Get(context).SeasonDays) * foundation::SecondsPerDay;
}

}  // namespace

Ladder::Ladder(RouteContext& context, battle::MatchType matchType, std::int64_t startsAt)
    : context_(context),
      startsAt_(startsAt),
      document_(context.Documents().Open("pvp/" + std::string(metagame::GetDeckKey(matchType)) + "/" +
                                         std::to_string(startsAt))) {}

Ladder Ladder::Current(RouteContext& context, battle::MatchType matchType) {
    constexpr std::int64_t firstMonday = 4 * foundation::SecondsPerDay;
    const std::int64_t length = GetLength(context);
    Ladder ladder(context, matchType, context.Now() - (context.Now() - firstMonday) % length);
    if (ladder.document_.Read<records::LadderScores>().scores().empty()) ladder.Begin();
    return ladder;
}

void Ladder::Begin() {
    const std::vector<std::string> ids = GetHouseClubIds(context_);
    for (std::size_t i = 0; i < ids.size(); ++i) {
        (*document_.Get<records::LadderScores>().mutable_scores())[ids[i]] = House::Get(context_).Clubs[i].Score;
    }
}

std::int64_t Ladder::FinishesAt() const {
    return startsAt_ + GetLength(context_);
}

std::int64_t Ladder::FreezesAt() const {
    return FinishesAt() - PvPRules::Get(context_).FreezeHours * 60 * 60;
}

std::int64_t Ladder::GetScore(const std::string& playerId) const {
    const auto& scores = document_.Read<records::LadderScores>().scores();
    const auto score = scores.find(playerId);
    return score == scores.end() ? PvPRules::Get(context_).FirstScore : score->second;
}

std::int64_t Ladder::AddScore(const std::string& playerId, std::int64_t delta) {
    const std::int64_t before = GetScore(playerId);
    const std::int64_t after = std::max<std::int64_t>(0, before + delta);
    // Each look at the ladder comes by here, and most change nothing.
    if (after != before || !document_.Read<records::LadderScores>().scores().contains(playerId)) {
        (*document_.Get<records::LadderScores>().mutable_scores())[playerId] = after;
    }
    return after - before;
}

Ranking Ladder::GetRanking() const {
    std::vector<Ranking::Entry> entries;
    for (const auto& [playerId, score] : document_.Read<records::LadderScores>().scores()) {
        entries.push_back({playerId, score});
    }
    return Ranking(std::move(entries));
}

protos::DataPvPArenaLeaderboardPlayer ShowPvPRank(RouteContext& context, battle::MatchType matchType,
                                                  const Ranking& ranking, const Ranking::Entry& entry) {
    protos::DataPvPArenaLeaderboardPlayer player;
    *player.mutable_dataleaderboardplayer() =
        ShowRank(context, metagame::Leaderboards::PvPArena, entry, ranking.GetPosition(entry.PlayerId));
    player.set_power(GetPower(context, GetDefence(context, entry.PlayerId, matchType)));
    return player;
}

}  // namespace server
