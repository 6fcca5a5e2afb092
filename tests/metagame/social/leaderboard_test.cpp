/*
 * Checks leaderboards and their shared goals with several headless players on one server. Progress
 * is written into the server's state as a player, who then logs in again so that the client starts
 * from it. Answers come through callbacks, so each test wraps its question in a small function
 * that clears the old answer, asks, and polls until a new one is there. The texts and icons at the
 * end are plain lookups that need no game.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/local_game.h"
#include "metagame/social/leaderboard/leaderboards.h"
#include "metagame/social/leaderboard/metagame_leaderboard_client.h"
#include "protocol/authenticate_payload.pb.h"
#include "server/route_context.h"

namespace {

using metagame::HeadlessPlayer;
using metagame::Leaderboard;
using metagame::LeaderboardGoal;
using metagame::PlayerLeaderboardGoal;

class LeaderboardTest : public testing::Test {
protected:
    // Waits until the login's own requests are done, so badges and balances can be checked without
    // further polling.
    std::unique_ptr<HeadlessPlayer> LogIn(const std::string& name) {
        auto player = game_.LogIn(name);
        EXPECT_TRUE(game_.Settle(*player));
        return player;
    }
    // Takes an account to a campaign stage on the server. The session that created it is closed
    // before the second login, which reads the new stage and name.
    std::unique_ptr<HeadlessPlayer> NewPlayerAt(const std::string& name, std::int32_t campaignStageId) {
        auto player = LogIn(name);
        game_.Server().As(player->Provider().PlayerCache().PublicId(), [&](server::RouteContext& context) {
            context.Player().set_campaignstageid(campaignStageId);
            context.Player().set_username(name);
        });
        player.reset();
        return LogIn(name);
    }
    static bool HasGoalToCollect(HeadlessPlayer& player) {
        return player.Provider().NotificationBadgeCache().GetBadgeStatusBinary(
            metagame::BadgeType::HasLeaderboardGoalToCollect, "campaignstage");
    }

    testing::LocalGame game_;
};

TEST_F(LeaderboardTest, RanksWhoHasComeFarthest) {
    const auto newcomer = LogIn("new");
    const auto ann = NewPlayerAt("ann", 8);
    const auto bob = NewPlayerAt("bob", 12);
    std::optional<Leaderboard> board;
    std::vector<Leaderboard> top;
    // Clearing the board first is what makes Until wait for this answer; otherwise the one for the
    // previous player would count at once. The helper is used for ann and then for the newcomer.
    const auto ask = [&](HeadlessPlayer& player) {
        board.reset();
        player.Provider().LeaderboardClient().GetLeaderboard(
            "campaignstage", metagame::Unguarded([&](const Leaderboard& b) { board = b; }), {});
        return game_.Until([&] { return board.has_value(); });
    };
    ASSERT_TRUE(ask(*ann));
    std::vector<std::string> names;
    for (const auto& player : board->Players) names.push_back(player.Username);
    // Behind the clubs of the house.
    ASSERT_EQ(names.size(), 16u);
    EXPECT_EQ(names.front(), "Lanternfish");
    EXPECT_THAT(std::vector(names.end() - 2, names.end()), testing::ElementsAre("bob", "ann"));
    // Ann's place is her row in the list: bob's 12 ranks before her 8, so she is the 16th of 16.
    EXPECT_EQ(board->CurrentPlayer.GetPositionText(), "16");
    EXPECT_EQ(board->CurrentPlayer.Score, 8);
    ASSERT_TRUE(ask(*newcomer));
    EXPECT_EQ(board->CurrentPlayer.GetPositionText(), "not_ranked");
}

TEST_F(LeaderboardTest, AGoalThatOneHasReachedPaysEverybodyOnce) {
    auto ann = NewPlayerAt("ann", 8);
    EXPECT_FALSE(HasGoalToCollect(*ann));
    // Ann's own stage stays at 8, where nothing could be collected. Bob reaching the goal opens it
    // for her too, and she logs in again to see the badge.
    const auto bob = NewPlayerAt("bob", 12);  // in the second chapter
    ann.reset();
    ann = LogIn("ann");
    EXPECT_TRUE(HasGoalToCollect(*ann));

    // The answer has two parts: the goal's state, shared by all players with the names of those
    // who reached it, and what ann herself has claimed.
    std::optional<LeaderboardGoal> goal;
    PlayerLeaderboardGoal own;
    const auto ask = [&] {
        goal.reset();
        ann->Provider().LeaderboardClient().GetLeaderboardGoal(
            "campaignstage", metagame::Unguarded([&](const auto& all, const auto& mine) { goal = all, own = mine; }),
            {});
        return game_.Until([&] { return goal.has_value(); });
    };
    ASSERT_TRUE(ask());
    EXPECT_EQ(goal->AchievedGoals, 1);
    EXPECT_EQ(goal->PlayerInfos.at(0).Username, "bob");
    EXPECT_FALSE(own.HasClaimedGoalIndex(0));

    const auto diamonds = [&] { return ann->Provider().CurrenciesCache().GetCurrencyAmount("hard"); };
    const std::int64_t before = diamonds();
    // Claims the same goal twice, waiting for the callback each time, so a repeated claim must
    // also be answered rather than left hanging.
    for (int i = 0; i < 2; ++i) {
        bool done = false;
        ann->Provider().LeaderboardClient().CollectLeaderboardGoal("campaignstage", 0, own,
                                                                   metagame::Unguarded([&] { done = true; }), {});
        EXPECT_TRUE(game_.Until([&] { return done; }));
    }
    const std::int64_t after = diamonds();
    EXPECT_GT(after, before);
    ann.reset();
    ann = LogIn("ann");
    // The new login brings the server's balance. It has to equal the one the client counted, so a
    // payment that only one side made would show here.
    EXPECT_EQ(diamonds(), after);
    EXPECT_FALSE(HasGoalToCollect(*ann));
    ASSERT_TRUE(ask());
    EXPECT_TRUE(own.HasClaimedGoalIndex(0));
}

TEST(Leaderboards, HaveTheirTextsAndIcons) {
    using namespace metagame::Leaderboards;
    EXPECT_EQ(GetTitleLocalizationKey("worldtower"), "leaderboard_worldtower_title");
    // The factions share one subtitle, so the name of the single board doesn't appear in the key.
    // For the item icon below it is the other way round, and the board's name is the icon.
    EXPECT_EQ(GetSubTitleLocalizationKey("faction_ice"), "leaderboard_factions_goal_popup_title");
    EXPECT_EQ(GetScoreIcon("campaignstage"), "");
    EXPECT_EQ(GetScoreIcon("pvparena"), "iconPvPArenaScore");
    EXPECT_EQ(GetItemScoreIcon("faction_fire"), "faction_fire");
}

}  // namespace
