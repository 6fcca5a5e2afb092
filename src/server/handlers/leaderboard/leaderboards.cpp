#include <algorithm>

#include "protocol/get_leaderboard.pb.h"
#include "protocol/get_leaderboards_top_1_players.pb.h"
#include "server/handlers/house/house_clubs.h"
#include "server/handlers/leaderboard/progress_score.h"
#include "server/handlers/leaderboard/ranking.h"
#include "server/route.h"

namespace server {

namespace {

// Who has yet to win the first battle has no place.
constexpr std::int32_t Start = 1;

protos::DataLeaderboard GetLeaderboard(RouteContext& context, const std::string& key, std::size_t mostShown) {
    std::vector<Ranking::Entry> entries;
    for (const std::string& id : GetAllClubs(context)) {
        const auto& state = context.Account(id).Get<protos::AuthenticatePayload>();
        const std::int32_t score = GetProgressScore(state, key);
        if (score > Start) entries.push_back({id, score});
    }
    const Ranking ranking(std::move(entries));

    protos::DataLeaderboard leaderboard;
    leaderboard.set_leaderboardkey(key);
    for (std::size_t i = 0; i < std::min(ranking.Entries().size(), mostShown); ++i) {
        *leaderboard.add_players() = ShowRank(context, key, ranking.Entries()[i], static_cast<std::int64_t>(i) + 1);
    }
    *leaderboard.mutable_currentplayer() =
        ShowRank(context, key, {context.PlayerId(), GetProgressScore(context.State(), key)},
                 ranking.GetPosition(context.PlayerId()));
    return leaderboard;
}

}  // namespace

const Serve<routes::GetLeaderboard> getLeaderboard([](RouteContext& context, const protos::GetLeaderboardArgs& args) {
    constexpr std::size_t mostShown = 100;
    protos::GetLeaderboardResponse answer;
    *answer.mutable_dataleaderboard() = GetLeaderboard(context, args.leaderboardid(), mostShown);
    return answer;
});

// The hall of fame has room for three of each.
const Serve<routes::GetLeaderboardsTop1Players> getLeaderboardsTop1Players(
    [](RouteContext& context, const protos::GetLeaderboardsTop1PlayersArgs& args) {
        constexpr std::size_t mostShown = 3;
        constexpr int mostAsked = 20;
        Require(args.leaderboardkeys_size() <= mostAsked, "More leaderboards than there are");
        protos::GetLeaderboardsTop1PlayersResponse answer;
        for (const std::string& key : args.leaderboardkeys()) {
            *answer.add_dataleaderboards() = GetLeaderboard(context, key, mostShown);
        }
        return answer;
    });

}  // namespace server
