/*
 * Serves the leaderboards of progress in the campaign, the world tower and the faction towers. For
 * each key there is a DocumentList over the accounts, whose entries carry a score and an encoded
 * row with name and badge. GetLeaderboard decodes these rows, fills in what depends on the place
 * in the list, and adds the asking player's own rank. The two routes differ in how many
 * leaderboards and rows they ask it for.
 */
#include "metagame/social/leaderboard/leaderboards.h"

#include <map>
#include <optional>

#include "protocol/codec.h"
#include "protocol/get_leaderboard.pb.h"
#include "protocol/get_leaderboards_top_1_players.pb.h"
#include "protocol/routes/leaderboard.h"
#include "server/document_list.h"
#include "server/handlers/leaderboard/progress_score.h"
#include "server/handlers/leaderboard/show_rank.h"
#include "server/route.h"

namespace server {

namespace {

// With what a row shows, so that a hundred rows don't open a hundred accounts.
std::optional<DocumentList::Entry> DescribeProgress(Document& account, std::string_view key) {
    constexpr std::int32_t start = 1;  // who has yet to win the first battle has no place
    const auto& state = account.Read<protos::AuthenticatePayload>();
    const std::int32_t score = GetProgressScore(state, key);
    // A score of 1 gives no entry; 2 is the lowest that does. This also leaves out players who
    // lack the tower in question, as their score is 0.
    if (score <= start) return std::nullopt;
    protos::DataLeaderboardPlayer row;
    row.set_username(state.dataplayer().username());
    row.set_clubbadgemask(state.dataplayer().clubbadgemask());
    return DocumentList::Entry{score, protocol::Encode(row)};
}

const std::map<std::string_view, DocumentList> progressLists = [] {
    std::map<std::string_view, DocumentList> lists;
    const auto add = [&](std::string_view key) {
        // The lambda keeps a view of the key, not a copy, so the text behind it must outlive the
        // list.
        lists.try_emplace(key, "leaderboard " + std::string(key), "accounts",
                          [key](Document& account) { return DescribeProgress(account, key); });
    };
    add(metagame::Leaderboards::Campaign);
    add(metagame::Leaderboards::WorldTower);
    for (const std::string_view key : metagame::Leaderboards::Factions) add(key);
    return lists;
}();

protos::DataLeaderboard GetLeaderboard(RouteContext& context, const std::string& key, int mostShown) {
    const auto list = progressLists.find(key);
    Require(list != progressLists.end(), "No such leaderboard");
    protos::DataLeaderboard leaderboard;
    leaderboard.set_leaderboardkey(key);
    list->second.ForEach(context.Documents(), [&](const DocumentList::Entry& entry) {
        protos::DataLeaderboardPlayer& row = *leaderboard.add_players();
        protocol::DecodeInto(row, entry.Text);
        row.set_playerid(entry.Id);
        row.set_leaderboardkey(key);
        // The row has been added already, so the size is its place, counted from 1.
        row.set_position(leaderboard.players_size());
        row.set_score(entry.Score);
        // Tells whether another row is wanted: with mostShown at 3, that is true after rows 1 and
        // 2 and false after row 3.
        return leaderboard.players_size() < mostShown;
    });
    *leaderboard.mutable_currentplayer() =
        ShowRank(context, key, {context.PlayerId(), GetProgressScore(context.State(), key)},
                 list->second.GetPosition(context.Documents(), context.PlayerId()));
    return leaderboard;
}

}  // namespace

const Serve<routes::GetLeaderboard> getLeaderboard([](RouteContext& context, const protos::GetLeaderboardArgs& args) {
    constexpr int mostShown = 100;
    protos::GetLeaderboardResponse answer;
    *answer.mutable_dataleaderboard() = GetLeaderboard(context, args.leaderboardid(), mostShown);
    return answer;
});

// The hall of fame has room for three of each.
const Serve<routes::GetLeaderboardsTop1Players> getLeaderboardsTop1Players(
    [](RouteContext& context, const protos::GetLeaderboardsTop1PlayersArgs& args) {
        constexpr int mostShown = 3;
        protos::GetLeaderboardsTop1PlayersResponse answer;
        // Gives one leaderboard for each key, in the order asked for. The player's own rank comes
        // with each, even outside the three rows.
        for (const std::string& key : args.leaderboardkeys()) {
            *answer.add_dataleaderboards() = GetLeaderboard(context, key, mostShown);
        }
        return answer;
    });

}  // namespace server
