/*
 * Plays the arena and legends modes from end to end: headless players log in to a LocalGame, ask
 * for opponents, choose one, then start and report battles. What a player sees is read from the
 * client caches, what really counts from the server's ladder. A new choice goes in a fixed order:
 * GetOpponents, SetMatchEnemy, StartMatch, ReportMatch. Server().As runs a callback on the server
 * in a player's name, and the tests use it to set levels, teams and scores without earning them.
 * Time is skipped with Advance, usually while the player is logged out.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "foundation/time/date_time.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/extra_team.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/framework/player/metagame_player_client.h"
#include "metagame/framework/player/public_player_profile.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/heroes/deck/metagame_deck_client.h"
#include "metagame/local_game.h"
#include "metagame/progression/battles.h"
#include "metagame/progression/match/metagame_match_client.h"
#include "metagame/progression/match/stage_match.h"
#include "metagame/social/pvp/metagame_pvp_arena_cache.h"
#include "metagame/social/pvp/metagame_pvp_arena_client.h"
#include "metagame/social/pvp/metagame_pvp_legends_cache.h"
#include "metagame/social/pvp/metagame_pvp_legends_client.h"
#include "protocol/authenticate_payload.pb.h"
#include "server/handlers/pvp/ladder.h"
#include "server/route_context.h"

namespace {

using battle::MatchType;
using metagame::BadgeType;
using metagame::HeadlessPlayer;
using metagame::LeaderboardPlayer;
using metagame::MetagamePvPClient;

// In seconds, as Advance takes them. It is a double, so the season test casts it before dividing
// whole timestamps by it.
constexpr double Day = 24 * 60 * 60;

class PvP : public testing::Test {
protected:
    // Returns a copy, so the id stays usable after the player is reset.
    static std::string IdOf(HeadlessPlayer& player) { return player.Provider().PlayerCache().PublicId(); }
    // Reads the badge from the client's cache, so a change on the server shows only after it has
    // reached this player.
    static bool IsLit(HeadlessPlayer& player, BadgeType badge) {
        return player.Provider().NotificationBadgeCache().GetBadgeStatusBinary(badge);
    }
    // This too is the client's view: a reward is counted once the answer that brings it was
    // applied. Tests therefore compare amounts before and after a refresh.
    static std::int64_t Diamonds(HeadlessPlayer& player) {
        return player.Provider().CurrenciesCache().GetCurrencyAmount("hard");
    }

    // The same name leads back to the same account, which NewFighter and the tests that skip days
    // depend on.
    std::unique_ptr<HeadlessPlayer> LogIn(const std::string& name) {
        auto player = game_.LogIn(name);
        EXPECT_TRUE(game_.Settle(*player));
        return player;
    }
    // A player who has come far enough, with a team for each battle.
    std::unique_ptr<HeadlessPlayer> NewFighter(const std::string& name, std::int32_t level) {
        // The first login makes sure there is an account with heroes for the server callback to
        // change.
        auto player = LogIn(name);
        game_.Server().As(IdOf(*player), [level](server::RouteContext& context) {
            context.Player().set_campaignstageid(61);
            for (protos::DataInventoryHero& hero : *context.State().mutable_heroes()) hero.set_baselevel(level);
            // One team for the arena and three for legends, whose row has three battles.
            for (const auto& [key, id] :
                 {std::pair{"pvparena", 0}, {"pvplegends", 0}, {"pvplegends", 1}, {"pvplegends", 2}}) {
                testing::AddTeam(context, key, id);
            }
        });
        // The first session loaded its caches before the server state was changed. Only a new
        // login sees the new levels and teams.
        player.reset();
        return LogIn(name);
    }

    std::vector<LeaderboardPlayer> GetOpponents(MetagamePvPClient& client) {
        // The optional tells an answer with no opponents apart from no answer yet. If none comes
        // in time, the check fails and the caller gets an empty list.
        std::optional<std::vector<LeaderboardPlayer>> found;
        client.GetPossibleOpponents(metagame::Unguarded([&](const auto& opponents) { found = opponents; }), {});
        EXPECT_TRUE(game_.Until([&] { return found.has_value(); }));
        return found.value_or(std::vector<LeaderboardPlayer>());
    }

    // Plays one battle: the server is told of the start, the match is built from the stage and
    // played here, and the outcome is reported. The stage must be the one SetMatchEnemy gave for
    // this index. Failures use EXPECT because gtest's ASSERT macros cannot be used in a function
    // that returns a value.
    metagame::MatchResult Fight(HeadlessPlayer& player, MatchType mode, std::int32_t index,
                                const metagame::MetagameStagesConfig::StageConfig& stage) {
        EXPECT_TRUE(game_.Wait(player.Provider().MatchClient().StartMatch(mode, index)));
        const auto match = metagame::BuildPlayerMatch(player.Provider(), mode, index, stage);
        const auto result = game_.Wait(player.Provider().MatchClient().ReportMatch(testing::Play(*match), &stage));
        EXPECT_TRUE(result) << result.Error.Message;
        return result.Data;
    }
    // All battles of the row.
    metagame::MatchResult Fight(HeadlessPlayer& player, MetagamePvPClient& client, MatchType mode,
                                const std::string& enemyId) {
        const auto stages = game_.Wait(client.SetMatchEnemy(enemyId));
        EXPECT_TRUE(stages) << stages.Error.Message;
        metagame::MatchResult last;
        // The place in the list is also the index of the battle, and a row has to be played from 0
        // upwards. Only the last result is returned, as it closes the row and holds the scores of
        // all its battles.
        for (std::size_t i = 0; i < stages.Data.size(); ++i) {
            last = Fight(player, mode, static_cast<std::int32_t>(i), stages.Data[i]);
        }
        EXPECT_TRUE(last.HasPlayedAllMatches());
        return last;
    }

    // Each test gets a server of its own, since gtest builds a new fixture every time. Players are
    // locals of the test bodies and so are destroyed before it.
    testing::LocalGame game_;
};

// Nobody else has logged in here, so whoever is proposed comes from the server itself.
TEST_F(PvP, ALonePlayerFindsClubsToFightAndClimbs) {
    const auto player = NewFighter("ann", 240);
    auto& client = player->Provider().PvPArenaClient();
    auto& cache = player->Provider().PvPArenaCache();
    ASSERT_TRUE(game_.Wait(client.RefreshLeaderboard()));
    // A copy, because the refresh after the battle replaces what the cache holds.
    const LeaderboardPlayer before = cache.Leaderboard()->CurrentPlayer;
    EXPECT_GT(before.Position, 1);
    EXPECT_GT(before.Power, 0);
    // Positions count from 1 and the list from 0: whoever is in position 5 is found at index 4.
    EXPECT_EQ(cache.Leaderboard()->Players.at(static_cast<std::size_t>(before.Position) - 1).Power, before.Power);

    const std::vector<LeaderboardPlayer> opponents = GetOpponents(client);
    ASSERT_FALSE(opponents.empty());
    // The weakest opponent makes the victory expected below as sure as it can be. The check above
    // matters, since an empty list has no smallest element to read.
    const LeaderboardPlayer weakest = *std::ranges::min_element(opponents, {}, &LeaderboardPlayer::Power);
    EXPECT_EQ(cache.FreeTickets(), 3);
    // Zero stands for "no answer yet", so the wait ends only with a profile whose power is not
    // zero.
    std::int32_t power = 0;
    player->Provider().PlayerClient().GetPublicPlayerProfile(
        weakest.PlayerId, {"pvparena"},
        metagame::Unguarded([&](const auto& profile) { power = profile.GetPower("pvparena"); }));
    EXPECT_TRUE(game_.Until([&] { return power != 0; }));
    EXPECT_EQ(power, weakest.Power);

    const metagame::MatchResult result = Fight(*player, client, MatchType::PvpArena, weakest.PlayerId);
    EXPECT_TRUE(result.Won);
    EXPECT_FALSE(result.Rewards.empty());
    ASSERT_TRUE(result.HasLeaderboardScore());
    EXPECT_GT(result.LeaderboardScore->PlayerScoreDelta, 0);
    // Points only change hands: if the winner gains 12, the beaten side loses 12.
    EXPECT_EQ(result.LeaderboardScore->EnemyScoreDelta, -result.LeaderboardScore->PlayerScoreDelta);

    ASSERT_TRUE(game_.Wait(client.RefreshLeaderboard()));
    EXPECT_EQ(cache.Leaderboard()->CurrentPlayer.Score, before.Score + result.LeaderboardScore->PlayerScoreDelta);
    const auto records = game_.Wait(client.GetMatchRecords());
    ASSERT_EQ(records.Data.size(), 1u);
    EXPECT_TRUE(records.Data[0].HasWon);
    EXPECT_EQ(cache.FreeTickets(), 2);
}

TEST_F(PvP, EverybodyOnASmallServerFindsSomebodyToBeatAndFriendsOfLikeStrengthMeet) {
    // The player exists only within this statement, so the session is over as soon as the id was
    // copied.
    const std::string gone = IdOf(*NewFighter("gone", 60));
    // The server hears of it a moment later.
    ASSERT_TRUE(game_.Until([&] {
        bool isOnline = true;
        game_.Server().As("", [&](server::RouteContext& context) { isOnline = context.IsOnline(gone); });
        return !isOnline;
    }));
    // After so long an absence the player must no longer be proposed to the others, which the loop
    // at the end checks.
    game_.Advance(20 * Day);
    std::vector<std::unique_ptr<HeadlessPlayer>> family;
    for (const std::string model : {"house-14", "house-13", "house-9", "house-6", "house-5", "house-4"}) {
        auto player = LogIn(model);
        game_.Server().As(IdOf(*player), [&](server::RouteContext& context) {
            // The account kept under the model's name lends its arena team and heroes, so the
            // strengths within the family are those of the models.
            const auto& house = context.Account(model).Read<protos::AuthenticatePayload>();
            context.Player().set_campaignstageid(61);
            // Only those who fight in the arena: with others on the bench, the best team would be another one.
            const auto team = std::ranges::find(house.datadecks(), "pvparena", &protos::DataDeck::deckkey);
            *context.State().add_datadecks() = *team;
            context.State().clear_heroes();
            for (const protos::DataInventoryHero& hero : house.heroes()) {
                if (std::ranges::count(team->heroids(), hero.id()) == 1) *context.State().add_heroes() = hero;
            }
        });
        // As in NewFighter, a second login is needed to load the heroes just copied.
        player.reset();
        family.push_back(LogIn(model));
    }
    // Exactly one, so an opponent proposed twice fails the check as well.
    const auto meets = [](const std::vector<LeaderboardPlayer>& opponents, const std::string& id) {
        return std::ranges::count(opponents, id, &LeaderboardPlayer::PlayerId) == 1;
    };
    for (std::size_t i = 0; i < family.size(); ++i) {
        auto& client = family[i]->Provider().PvPArenaClient();
        const std::vector<LeaderboardPlayer> opponents = GetOpponents(client);
        ASSERT_EQ(opponents.size(), 5u);
        EXPECT_FALSE(meets(opponents, gone));
        // Only the first two must meet: 0 looks for 1 and 1 looks for 0. The test for i > 1 has to
        // come first, as 1 - i would wrap around for the others and read far outside the list.
        EXPECT_TRUE(i > 1 || meets(opponents, IdOf(*family[1 - i])));
        // Battles against them are won but for bad luck.
        ASSERT_TRUE(game_.Wait(client.RefreshLeaderboard()));
        const double own = family[i]->Provider().PvPArenaCache().Leaderboard()->CurrentPlayer.Power;
        // With a power of 1000 of one's own, at least two opponents must have 800 or less. The
        // index in the message tells which member of the family failed.
        EXPECT_GE(std::ranges::count_if(opponents, [=](const auto& each) { return each.Power <= 0.8 * own; }), 2) << i;
    }
}

TEST_F(PvP, WhoeverWasBeatenIsToldAndMayFightBack) {
    const auto ann = NewFighter("ann", 240);
    // Level 1 against 240 settles who wins, in the attack as well as in the return match.
    const auto bob = NewFighter("bob", 1);
    auto& attacker = ann->Provider().PvPArenaClient();
    const std::vector<LeaderboardPlayer> opponents = GetOpponents(attacker);
    ASSERT_EQ(std::ranges::count(opponents, IdOf(*bob), &LeaderboardPlayer::PlayerId), 1);
    EXPECT_FALSE(IsLit(*bob, BadgeType::HasPvPArenaReward));
    EXPECT_TRUE(Fight(*ann, attacker, MatchType::PvpArena, IdOf(*bob)).Won);

    // Bob asks for nothing here; the news of his defeat has to reach his open session by itself.
    EXPECT_TRUE(game_.Until([&] { return IsLit(*bob, BadgeType::HasPvPArenaNewMatchRecords); }));
    EXPECT_TRUE(IsLit(*bob, BadgeType::HasPvPArenaReward));
    auto& defender = bob->Provider().PvPArenaClient();
    // Asks the server anew on every call and looks at the first record, which is the newest one.
    const auto fightsBack = [&] { return game_.Wait(defender.GetMatchRecords()).Data.at(0).CanPlayAgain; };
    EXPECT_TRUE(fightsBack());
    EXPECT_TRUE(game_.Wait(defender.MarkSeenMatchRecords()));
    EXPECT_FALSE(IsLit(*bob, BadgeType::HasPvPArenaNewMatchRecords));
    // Bob never asked for opponents, so SetMatchEnemy must accept ann without a proposal when
    // there is a defeat to answer.
    const metagame::MatchResult result = Fight(*bob, defender, MatchType::PvpArena, IdOf(*ann));
    EXPECT_FALSE(result.Won);
    EXPECT_LT(result.LeaderboardScore->PlayerScoreDelta, 0);
    // The one chance to fight back is spent, even though it was lost.
    EXPECT_FALSE(fightsBack());
}

TEST_F(PvP, ABattleThatIsNeverReportedIsLostAndALateReportStillCounts) {
    const auto ann = NewFighter("ann", 240), bob = NewFighter("bob", 1);
    auto& client = ann->Provider().PvPArenaClient();
    // Ann's score comes first, then bob's, both straight from the server's ladder and not from a
    // client cache.
    const auto scores = [&] {
        std::pair<std::int64_t, std::int64_t> found;
        game_.Server().As(IdOf(*ann), [&](server::RouteContext& context) {
            const auto ladder = server::Ladder::Current(context, MatchType::PvpArena);
            found = {ladder.GetScore(IdOf(*ann)), ladder.GetScore(IdOf(*bob))};
        });
        return found;
    };
    // Leaves the battle open and hands back its stage, so that a report can still be made from it
    // later.
    const auto start = [&] {
        GetOpponents(client);
        const auto stages = game_.Wait(client.SetMatchEnemy(IdOf(*bob)));
        EXPECT_TRUE(game_.Wait(ann->Provider().MatchClient().StartMatch(MatchType::PvpArena, 0)));
        return stages.Data.at(0);
    };
    // Ann needs points to lose, otherwise the defeats below would change nothing, as the end of
    // this test shows.
    game_.Server().As(IdOf(*ann), [&](server::RouteContext& context) {
        server::Ladder::Current(context, MatchType::PvpArena).AddScore(IdOf(*ann), 1000);
    });
    const auto before = scores();
    start();
    // No time has passed and nothing was reported: the defeat is booked with the start itself and
    // only a report can turn it.
    const auto lost = scores();
    EXPECT_LT(lost.first, before.first);
    EXPECT_GT(lost.second, before.second);
    EXPECT_FALSE(game_.Wait(client.GetMatchRecords()).Data.at(0).HasWon);

    const auto stage = start();
    EXPECT_LT(scores().first, lost.first);
    // The records are fetched while this battle still counts as lost, so the fetch after the
    // report has to show a changed verdict.
    game_.Wait(client.GetMatchRecords());
    game_.Advance(60 * 60);
    const auto match = metagame::BuildPlayerMatch(ann->Provider(), MatchType::PvpArena, 0, stage);
    const auto result = game_.Wait(ann->Provider().MatchClient().ReportMatch(testing::Play(*match), &stage));
    EXPECT_TRUE(result.Data.Won);
    // The defeat booked at the start is taken back before the victory counts. Say the first defeat
    // left 990 and the second start 980: a victory worth 15 leads to 1005, not 995.
    EXPECT_EQ(scores().first, lost.first + result.Data.LeaderboardScore->PlayerScoreDelta);
    const auto records = game_.Wait(client.GetMatchRecords()).Data;
    // The newest comes first. The late report has turned the second record into a victory and
    // added no third.
    EXPECT_THAT(records, testing::ElementsAre(testing::Field(&metagame::PvPArenaMatchRecord::HasWon, true),
                                              testing::Field(&metagame::PvPArenaMatchRecord::HasWon, false)));

    // Takes away far more than ann has gathered. Whatever score the ladder leaves her is the
    // starting point for the last check.
    game_.Server().As(IdOf(*ann), [&](server::RouteContext& context) {
        server::Ladder::Current(context, MatchType::PvpArena).AddScore(IdOf(*ann), -10'000);
    });
    const auto poor = scores();
    start();
    // Both scores are compared, so bob may not gain points that ann did not lose.
    EXPECT_EQ(scores(), poor) << "who has nothing to lose gives nothing";
}

TEST_F(PvP, LegendsAreARowOfBattlesForOneTicket) {
    const auto player = NewFighter("ann", 240);
    auto& client = player->Provider().PvPLegendsClient();
    const std::vector<LeaderboardPlayer> opponents = GetOpponents(client);
    const std::int32_t tickets = player->Provider().PvPLegendsCache().FreeTickets();
    const metagame::MatchResult result = Fight(*player, client, MatchType::PvpLegends, opponents.back().PlayerId);
    // One score for each of the three teams set up by NewFighter.
    EXPECT_EQ(result.AllMatchesScores.size(), 3u);
    EXPECT_TRUE(result.HasLeaderboardScore());
    EXPECT_EQ(player->Provider().PvPLegendsCache().FreeTickets(), tickets - 1);
    EXPECT_EQ(game_.Wait(client.GetMatchRecords()).Data.size(), 1u);
    // Looking at the records must neither charge another ticket nor give one back.
    EXPECT_EQ(player->Provider().PvPLegendsCache().FreeTickets(), tickets - 1);
}

TEST_F(PvP, ARowGoesOnThoughTheLineBreaksWheneverABattleWasJudged) {
    const auto player = NewFighter("ann", 240);
    auto& client = player->Provider().PvPLegendsClient();
    const std::vector<LeaderboardPlayer> opponents = GetOpponents(client);
    // Three answers to reports get lost after the server has dealt with them. The row must still
    // end with three scores and a single record, so a report sent again may not count as another
    // battle.
    game_.Server().Inject("metagame.matchHandler.reportMatch", {.Kind = server::FaultKind::DropAnswer, .Times = 3});
    const metagame::MatchResult result = Fight(*player, client, MatchType::PvpLegends, opponents.back().PlayerId);
    EXPECT_EQ(result.AllMatchesScores.size(), 3u);
    EXPECT_TRUE(result.HasLeaderboardScore());
    EXPECT_EQ(game_.Wait(client.GetMatchRecords()).Data.size(), 1u);
}

TEST_F(PvP, WhoeverChangesTheOpponentOrTheTeamsBeginsTheRowAnew) {
    const auto player = NewFighter("ann", 240);
    auto& client = player->Provider().PvPLegendsClient();
    const std::vector<LeaderboardPlayer> opponents = GetOpponents(client);
    ASSERT_GT(opponents.size(), 1u);
    const auto weak = game_.Wait(client.SetMatchEnemy(opponents.back().PlayerId));
    // With battle 0 played, battle 1 would be next; the starts at index 1 below test whether that
    // progress still holds.
    EXPECT_FALSE(Fight(*player, MatchType::PvpLegends, 0, weak.Data.at(0)).HasPlayedAllMatches());
    // Another opponent ends the row, so the server refuses battle 1 until battle 0 was fought
    // against the new one.
    EXPECT_TRUE(game_.Wait(client.SetMatchEnemy(opponents.front().PlayerId)));
    EXPECT_FALSE(game_.Wait(player->Provider().MatchClient().StartMatch(MatchType::PvpLegends, 1)));

    // Going back to the first opponent does not bring the old progress back either: the row is
    // played from 0 again.
    const auto again = game_.Wait(client.SetMatchEnemy(opponents.back().PlayerId));
    EXPECT_FALSE(Fight(*player, MatchType::PvpLegends, 0, again.Data.at(0)).HasPlayedAllMatches());
    const auto teamOf = [&](std::int32_t index) {
        return player->Provider().DeckCache().GetDeck("pvplegends", index).HeroIds;
    };
    // Swaps the first two teams. The heroes stay the same and only their order changes, yet that
    // is enough to begin anew.
    player->Provider().DeckClient().SetMultipleDecks(MatchType::PvpLegends, {{0, teamOf(1)}, {1, teamOf(0)}});
    EXPECT_FALSE(game_.Wait(player->Provider().MatchClient().StartMatch(MatchType::PvpLegends, 1)));
}

TEST_F(PvP, ABattleNeedsAnOpponentWhoWasProposedAndATicket) {
    // Not const, because the player logs in again after a day. The lambdas hold a reference to the
    // pointer and so use whichever session is current.
    auto player = NewFighter("ann", 10);
    const auto other = NewFighter("bob", 10);
    const auto start = [&] {
        return game_.Wait(player->Provider().MatchClient().StartMatch(MatchType::PvpArena, 0)).Success;
    };
    const auto choose = [&](const std::string& id) {
        return game_.Wait(player->Provider().PvPArenaClient().SetMatchEnemy(id)).Success;
    };
    // Bob exists, but was not yet proposed to ann. The same choice succeeds once GetOpponents has
    // run.
    EXPECT_FALSE(choose(IdOf(*other)));
    ASSERT_TRUE(game_.Settle(*player));
    EXPECT_FALSE(GetOpponents(player->Provider().PvPArenaClient()).empty());
    EXPECT_TRUE(choose(IdOf(*other)));
    // Each start costs a ticket, reported or not, so three starts use up the day and the fourth is
    // refused.
    for (int ticket = 0; ticket < 3; ++ticket) EXPECT_TRUE(start());
    EXPECT_FALSE(start());

    player.reset();
    game_.Advance(Day);
    player = LogIn("ann");
    GetOpponents(player->Provider().PvPArenaClient());
    // The day brings the tickets back to three. Bob is not chosen again, so the start below also
    // shows that the choice outlasts the new login.
    EXPECT_EQ(player->Provider().PvPArenaCache().FreeTickets(), 3);
    EXPECT_TRUE(start());
}

TEST_F(PvP, AMatchBetweenFriendsHasNoStakes) {
    const auto player = NewFighter("ann", 240);
    const auto opponents = GetOpponents(player->Provider().PvPArenaClient());
    // This gives the opponent's stage without SetMatchEnemy, so nobody is chosen for an arena
    // battle.
    const auto stage =
        game_.Wait(player->Provider().PvPArenaClient().GetPreMatchEnemies(opponents.at(0).PlayerId)).Data.at(0);
    auto& matches = player->Provider().MatchClient();
    EXPECT_TRUE(game_.Wait(matches.StartMatch(MatchType::Friendly, 0)));
    const auto match = metagame::BuildPlayerMatch(player->Provider(), MatchType::Friendly, 0, stage);
    const auto result = game_.Wait(matches.ReportMatch(testing::Play(*match), &stage));
    EXPECT_TRUE(result);
    // The report is accepted like any other but pays nothing, and it must not cost the player the
    // session either.
    EXPECT_TRUE(result.Data.Rewards.empty());
    EXPECT_TRUE(player->IsLoggedIn());
}

TEST_F(PvP, PlacesEarnRewardsByTheDayAndAtTheSeasonsEnd) {
    auto player = NewFighter("ann", 10);
    const auto refresh = [&] { return game_.Wait(player->Provider().PvPArenaClient().RefreshLeaderboard()); };
    const auto passAndLogIn = [&](double seconds) {
        player.reset();
        game_.Advance(seconds);
        player = LogIn("ann");
    };
    EXPECT_FALSE(refresh().Data.HasAny());
    // Copied, since logging out destroys the cache together with the player.
    const metagame::PvPArenaLeaderboard first = *player->Provider().PvPArenaCache().Leaderboard();
    const std::int64_t daily = first.DailyRewards.at(0).Amount;

    passAndLogIn(Day);
    // The badge is lit by the login alone, before the leaderboard is refreshed and the reward
    // paid.
    EXPECT_TRUE(IsLit(*player, BadgeType::HasPvPArenaReward));
    const std::int64_t before = Diamonds(*player);
    EXPECT_TRUE(refresh().Data.HasAny());
    EXPECT_EQ(Diamonds(*player), before + daily);
    // A day is paid once, so a second look on the same day brings nothing.
    EXPECT_FALSE(refresh().Data.HasAny());

    passAndLogIn(7 * Day);
    // The days still to be paid in this season after the first one. If it finishes five days after
    // the first daily reward, this is 5, and with the day already paid ann gets six daily rewards
    // and the season's reward.
    const std::int64_t left = (first.UnixFinishAt - first.UnixDailyRewardAt) / static_cast<std::int64_t>(Day);
    refresh();
    // The week reaches beyond the end of the season. The days after it add nothing to the sum.
    EXPECT_EQ(Diamonds(*player), before + daily + daily * left + first.SeasonRewards.at(0).Amount);
    EXPECT_NE(player->Provider().PvPArenaCache().Leaderboard()->Id, first.Id);
    const std::int64_t all = Diamonds(*player);
    player.reset();
    // Another login must not pay the same rewards again.
    player = LogIn("ann");
    EXPECT_EQ(Diamonds(*player), all);
}

TEST_F(PvP, ADayIsPaidForThePlaceInWhichItEnded) {
    auto player = NewFighter("ann", 10);
    const std::string ann = IdOf(*player);
    // Moves points on the server only. Ann's client does not look at the leaderboard, so no day is
    // settled by it.
    const auto climb = [&](const std::string& id, std::int64_t points) {
        game_.Server().As(ann, [&](server::RouteContext& context) {
            server::Ladder::Current(context, MatchType::PvpArena).AddScore(id, points);
        });
    };
    // What the days since the last look have brought, and what the present place is worth.
    const auto look = [&] {
        const std::int64_t before = Diamonds(*player);
        EXPECT_TRUE(game_.Wait(player->Provider().PvPArenaClient().RefreshLeaderboard()));
        return std::pair(Diamonds(*player) - before,
                         player->Provider().PvPArenaCache().Leaderboard()->DailyRewards.at(0).Amount);
    };
    const auto pass = [&](double days) {
        player.reset();
        game_.Advance(days * Day);
        player = LogIn("ann");
    };
    climb(ann, 1000);
    const std::int64_t first = look().second;
    pass(2);
    // Overtakes ann after the two days have ended but before she looks. They must still be paid
    // for her old place, so she earns twice the first amount and not the second.
    climb("house-1", 2000);
    climb("house-2", 3000);
    const auto [earned, second] = look();
    EXPECT_LT(second, first);
    EXPECT_EQ(earned, 2 * first);
    pass(1);
    climb(ann, 5000);
    // The other way round: the day ended while she was behind, so it pays the lower amount,
    // although her place is now worth the higher one again.
    EXPECT_EQ(look(), std::pair(second, first));
}

TEST_F(PvP, ALateReportGivesBackThePlaceOfThatDayOnly) {
    const auto player = NewFighter("ann", 10);
    const std::string ann = IdOf(*player);
    std::int64_t start = 0;
    // Opens the ladder afresh each time, so every step works with what the server has stored and
    // with its present time.
    const auto onLadder = [&](const auto& action) {
        game_.Server().As(ann, [&](server::RouteContext& context) {
            auto ladder = server::Ladder::Current(context, MatchType::PvpArena);
            action(ladder, context.Now());
        });
    };
    onLadder([&](server::Ladder& ladder, std::int64_t now) {
        start = now;
        ladder.AddScore(ann, 5000);
        EXPECT_EQ(ladder.GetPosition(ann), 1);
        // The points are taken back, so the first place was held only for a moment and no midnight
        // has seen it.
        ladder.AddScore(ann, -5000);
    });
    for (int day = 0; day < 2; ++day) {
        game_.Advance(Day);
        // Changes the ladder once on each day, so that it has moved on after both midnights.
        onLadder([&](server::Ladder& ladder, std::int64_t) { ladder.AddScore("house-1", 1); });
    }
    onLadder([&](server::Ladder& ladder, std::int64_t) {
        ladder.RestorePlace(ann, 1, start);
        // The midnight that ends the day of the start: for a start at 15:00 it is nine hours
        // later.
        const std::int64_t midnight = foundation::SafeClock::Midnight(start) + foundation::SecondsPerDay;
        EXPECT_EQ(ladder.GetPositionAt(midnight, ann), 1);
        // Only the day of the battle is mended. One midnight later ann stands where her score puts
        // her.
        EXPECT_GT(ladder.GetPositionAt(midnight + foundation::SecondsPerDay, ann), 1);
    });
}

}  // namespace
