/*
 * Plays friendships, blocks, gifts and player search through two headless clients that talk to one
 * local server. The fixture logs both players in; a test starts an operation on one client, lets
 * the game run until the answer is there, and then reads the caches of either side. Client calls
 * answer through callbacks, so a result counts only after Until has seen it, except where a test
 * shows that the client reacts at once. A cache may lag behind what the other player did, which is
 * why the helpers fetch the list again before they look. The rule for the gift day is checked on
 * plain objects without a server.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/framework/player/metagame_player_client.h"
#include "metagame/local_game.h"
#include "metagame/social/friends/metagame_friends_cache.h"
#include "metagame/social/friends/metagame_friends_client.h"
#include "metagame/social/friends/metagame_friends_config.h"
#include "protocol/authenticate_payload.pb.h"
#include "server/route_context.h"

namespace {

using metagame::Friends;
using metagame::FriendshipStatus;
using metagame::MetagameFriendsClient;
using metagame::MetagameProvider;
using testing::ElementsAre;

// Two players, each with a game of their own, on one server.
class FriendsTest : public testing::Test {
protected:
    using Operation = void (MetagameFriendsClient::*)(const std::string&, metagame::SuccessCallback,
                                                      MetagameFriendsClient::FailureCallback);

    FriendsTest() {
        for (auto* player : {ann_.get(), bob_.get()}) {
            game_.Server().As(IdOf(*player),
                              [](server::RouteContext& context) { context.Player().set_campaignstageid(61); });
        }
    }
    static std::string IdOf(metagame::HeadlessPlayer& player) { return player.Provider().PlayerCache().PublicId(); }

    // Gives the error, or nothing when it went well; the player has the new list then.
    std::string Do(metagame::HeadlessPlayer& player, Operation operation, metagame::HeadlessPlayer& other) {
        // Three outcomes are told apart: an empty string for success, a message for an error, and
        // no value at all when neither callback has run.
        std::optional<std::string> end;
        (player.Provider().FriendsClient().*operation)(
            IdOf(other), metagame::Unguarded([&] { end = ""; }),
            metagame::Unguarded([&](const std::string&, const std::string& message) { end = message; }));
        EXPECT_TRUE(game_.Until([&] { return end.has_value(); }));
        // The list is fetched after a failure too, so what a test reads next comes from the server
        // in either case.
        Refresh(player);
        return end.value_or("nothing comes");
    }
    void Refresh(metagame::HeadlessPlayer& player) {
        bool done = false;
        player.Provider().FriendsClient().GetFriends(metagame::Unguarded([&](const auto&) { done = true; }), {});
        EXPECT_TRUE(game_.Until([&] { return done; }));
    }
    // Fetches the list first, so it can't tell whether news arrived unasked. A player who isn't in
    // the list counts as None.
    FriendshipStatus StatusFor(metagame::HeadlessPlayer& player, metagame::HeadlessPlayer& other) {
        Refresh(player);
        const auto entry = player.Provider().FriendsCache().GetFriend(IdOf(other));
        return entry ? entry->Status : FriendshipStatus::None;
    }
    void BeginAnew(std::unique_ptr<metagame::HeadlessPlayer>& player, const std::string& name) {
        // The old client has to be gone before the new one logs in. Assigning alone would log in
        // first and only then destroy the old one, leaving two clients for one player for a while.
        player.reset();
        player = game_.LogIn(name);
    }
    void BecomeFriends() {
        Do(*ann_, &MetagameFriendsClient::RequestFriendship, *bob_);
        Do(*bob_, &MetagameFriendsClient::ApproveFriendship, *ann_);
    }

    // The game is declared first because the players log in through it while the members are
    // initialised, and it is destroyed only after both of them.
    testing::LocalGame game_;
    std::unique_ptr<metagame::HeadlessPlayer> ann_ = game_.LogIn("ann");
    std::unique_ptr<metagame::HeadlessPlayer> bob_ = game_.LogIn("bob");
};

TEST_F(FriendsTest, ARequestReachesTheOtherPlayerWhoseAnswerCounts) {
    EXPECT_EQ(Do(*ann_, &MetagameFriendsClient::RequestFriendship, *bob_), "");
    EXPECT_EQ(StatusFor(*ann_, *bob_), FriendshipStatus::Requested);
    // No Refresh stands before this, so the request has to reach Bob by itself. The check must
    // come before StatusFor, which would fetch the list and hide a missing notice.
    EXPECT_TRUE(game_.Until([&] { return bob_->Provider().FriendsCache().HasPendingAction(); }));
    EXPECT_EQ(StatusFor(*bob_, *ann_), FriendshipStatus::Pending);
    EXPECT_TRUE(bob_->Provider().FriendsCache().HasPendingApprove());

    EXPECT_EQ(Do(*bob_, &MetagameFriendsClient::ApproveFriendship, *ann_), "");
    EXPECT_FALSE(bob_->Provider().FriendsCache().HasPendingAction());
    EXPECT_EQ(StatusFor(*ann_, *bob_), FriendshipStatus::Approved);

    bool isOnline = true;
    bob_.reset();
    // Ann doesn't fetch the list here either; her entry for Bob has to change while the game runs
    // on after he has left.
    EXPECT_TRUE(game_.Until([&] {
        isOnline = ann_->Provider().FriendsCache().GetFriends()->FriendList.front()->OnlineStatus ==
                   metagame::OnlineStatus::Online;
        return !isOnline;
    }));
}

TEST_F(FriendsTest, WhoIsBlockedCantAskAgainUntilBothHaveForgiven) {
    BecomeFriends();
    Do(*ann_, &MetagameFriendsClient::BlockFriend, *bob_);
    EXPECT_EQ(StatusFor(*ann_, *bob_), FriendshipStatus::Blocked);
    EXPECT_EQ(StatusFor(*bob_, *ann_), FriendshipStatus::BlockedBy);  // for the chat's filter
    EXPECT_EQ(Do(*bob_, &MetagameFriendsClient::RequestFriendship, *ann_), "error_friend_operation_failed");
    // Each player holds a block of their own. When Ann lifts hers, Bob's still stands, so her
    // request fails until he has lifted his too. The friendship doesn't come back with that; it
    // has to be requested anew.
    Do(*bob_, &MetagameFriendsClient::BlockFriend, *ann_);
    Do(*ann_, &MetagameFriendsClient::UnblockFriend, *bob_);
    EXPECT_EQ(Do(*ann_, &MetagameFriendsClient::RequestFriendship, *bob_), "error_friend_operation_failed");
    Do(*bob_, &MetagameFriendsClient::UnblockFriend, *ann_);
    EXPECT_EQ(Do(*ann_, &MetagameFriendsClient::RequestFriendship, *bob_), "");
}

TEST_F(FriendsTest, AGiftADayPassesInEachDirection) {
    BecomeFriends();
    // Bob's client is replaced twice below, so the cache is looked up at every use; a reference
    // kept from the start would dangle after the first BeginAnew. The same goes for coins.
    const auto cache = [&]() -> auto& {
        return bob_->Provider().FriendsCache();
    };
    const auto coins = [&] { return bob_->Provider().CurrenciesCache().GetCurrencyAmount("currency_friendship"); };
    const std::int64_t before = coins();

    EXPECT_EQ(Do(*ann_, &MetagameFriendsClient::SendGift, *bob_), "");
    EXPECT_NE(Do(*ann_, &MetagameFriendsClient::SendGift, *bob_), "") << "A second gift on one day";
    Refresh(*bob_);
    EXPECT_TRUE(cache().HasPendingGift());
    bool done = false;
    bob_->Provider().FriendsClient().CollectGift(IdOf(*ann_), metagame::Unguarded([&] { done = true; }), {});
    // Checked before the game runs on: the client adds the coin at once and doesn't wait for the
    // server's answer.
    EXPECT_EQ(coins(), before + 1);
    EXPECT_TRUE(game_.Until([&] { return done; }));
    Refresh(*bob_);
    EXPECT_FALSE(cache().HasPendingGift());
    EXPECT_EQ(cache().GetFriends()->ReceivedGifts, 1);

    game_.Advance(24 * 60 * 60);
    EXPECT_EQ(Do(*ann_, &MetagameFriendsClient::SendGift, *bob_), "");
    BeginAnew(bob_, "bob");
    // A fresh log-in brings the amount from the server, so the first coin was really stored there.
    // The gift sent today adds nothing until it is collected.
    EXPECT_EQ(coins(), before + 1);
    Refresh(*bob_);
    // Yesterday's gift no longer counts towards today's number.
    EXPECT_EQ(cache().GetFriends()->ReceivedGifts, 0);
    // Still true from the first gift; without the reset Until would return before the new answer.
    done = false;
    bob_->Provider().FriendsClient().SendAndCollectGift(1, 1, metagame::Unguarded([&] { done = true; }), {});
    EXPECT_TRUE(game_.Until([&] { return done; }));
    BeginAnew(bob_, "bob");
    EXPECT_EQ(coins(), before + 2);
    // The one call worked both ways: Bob got his second coin, and a gift from him now waits for
    // Ann.
    Refresh(*ann_);
    EXPECT_TRUE(ann_->Provider().FriendsCache().HasPendingGift());
}

TEST(FriendsRules, AGiftDayIsTheDayBeforeTheNextRefresh) {
    constexpr std::int64_t day = 24 * 60 * 60;
    Friends friends;
    // The next refresh at day 10 makes today begin at 9 * day. That second itself is today, the
    // one before is not, and neither is 0.
    friends.NextRefresh = 10 * day;
    // With one gift already counted, a limit of 2 leaves the decision to the date, while a limit
    // of 1 is used up and refuses whatever the date says.
    friends.ReceivedGifts = friends.SentGifts = 1;
    metagame::Friend other;
    other.PendingGift = true;
    for (const auto& [time, isToday] : {std::pair{9 * day, true}, {9 * day - 1, false}, {std::int64_t{0}, false}}) {
        other.LastCollected = other.LastSent = time;
        EXPECT_EQ(friends.ReceivedToday(other), isToday);
        EXPECT_EQ(friends.CanReceiveFrom(other, 2), !isToday);
        EXPECT_EQ(friends.CanSentTo(other, 2), !isToday);
        EXPECT_FALSE(friends.CanReceiveFrom(other, 1));
        EXPECT_FALSE(friends.CanSentTo(other, 1));
    }
}

TEST_F(FriendsTest, PlayersAreFoundByNameAndProgressIsAskedForOnce) {
    bool isNamed = false;
    bob_->Provider().PlayerClient().ChangeName("Bärenbande", metagame::Unguarded([&] { isNamed = true; }), {});
    ASSERT_TRUE(game_.Until([&] { return isNamed; }));
    std::vector<std::string> found;
    // The search text differs from the name in three ways, and all are overlooked: the leading #,
    // the capital E, and a in place of ä. Part of the name is enough.
    ann_->Provider().FriendsClient().SearchPlayersByName("#barEn", metagame::Unguarded([&](const auto& friends) {
                                                             for (const auto& each : friends)
                                                                 found.push_back(each->Username);
                                                         }),
                                                         {});
    EXPECT_TRUE(game_.Until([&] { return !found.empty(); }));
    EXPECT_THAT(found, ElementsAre("Bärenbande"));

    BecomeFriends();
    // Taken only now, because becoming friends makes requests of its own that mustn't be counted.
    const int requests = ann_->Queue().RequestsMade();
    int answers = 0;
    const auto ask = [&] {
        ann_->Provider().FriendsClient().GetFriendsProgress(
            "campaign", metagame::Unguarded([&](const auto& friends) { answers += friends.size() == 1; }), {});
    };
    ask();
    // Asked before the first answer is in, so both calls have to share one request.
    ask();
    EXPECT_TRUE(game_.Until([&] { return answers == 2; }));
    // Nothing lets the game run between this call and the check, so the third answer has to come
    // at once from what the client kept.
    ask();
    EXPECT_EQ(answers, 3);
    EXPECT_EQ(ann_->Queue().RequestsMade(), requests + 1);
}

}  // namespace
