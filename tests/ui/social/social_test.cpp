/*
 * Tests the social screens: the club's name and badge, friends and their gifts, the mailbox and
 * the profile. Most of them play the game against its server and make chosen requests fail, then
 * check that the caches are back at their earlier values. Where "well" follows, the same action is
 * repeated to show that the refusal did no lasting harm. The choice of a badge part is tested
 * alone, with a random source of its own.
 */
#include <gtest/gtest.h>

#include <set>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/social/friends/metagame_friends_cache.h"
#include "server/handlers/guild/guild.h"
#include "server/route.h"
#include "tour/playtest/playtest.h"
#include "ui/screens/social/identity/badge_part_choice.h"

namespace ui {
namespace {

TEST(BadgePartChoice, ChanceGivesAnotherRealSpriteEachTime) {
    engine::Random chance(1);
    // Entry 0 is the empty sprite that stands for chance. Selecting it draws one of the others and
    // must never leave the empty one or the same one in place.
    BadgePartChoice pattern({"", "a", "b", "c"}, nullptr, 1, chance);
    std::set<std::string> seen;
    for (int i = 0; i < 30; ++i) {
        const std::string before = pattern.AssetKey();
        pattern.Select(0, chance);
        EXPECT_NE(pattern.AssetKey(), before);
        seen.insert(pattern.AssetKey());
    }
    EXPECT_EQ(seen, (std::set<std::string>{"a", "b", "c"}));

    // With a single sprite there is no other to draw, so the choice must settle for the one it
    // has.
    BadgePartChoice lonely({"ball"}, nullptr, 1, chance);
    lonely.Select(0, chance);
    EXPECT_EQ(lonely.AssetKey(), "ball");
}

TEST(ClubIdentity, NameAndPatternAreSaved) {
    tour::Playtest test({.Account = "week"});
    test.Play(
        "without name; press TabBarButtonMainHub[0] guildButton confirmButton pattern_label BadgeChoiceItem[3] "
        "confirmButton; start");
    // The player confirmed the suggested name without typing one, and it is read after a restart.
    EXPECT_TRUE(test.Provider().PlayerCache().Name().starts_with("Player#"));
    const metagame::ClubBadgeInfo badge = test.Provider().PlayerCache().ClubBadgeInfo();
    // The item at position 3 is saved as pattern 2, so a position in the list is not the id.
    EXPECT_EQ(badge.PatternId, 2);
    // Confirming without a change must keep the whole badge, including the parts that were not
    // looked at.
    test.Play("open ChooseClubBadgePopupView; press confirmButton");
    EXPECT_EQ(test.Provider().PlayerCache().ClubBadgeInfo(), badge);
}

TEST(ClubIdentity, ARefusedNameOrBadgeIsTakenBack) {
    tour::Playtest test({.Account = "week"});
    const std::uint64_t before = test.Provider().PlayerCache().ClubBadgeMask();
    test.Play("fail changeClubBadge; open ChooseClubBadgePopupView; press BadgeChoiceItem[3] confirmButton");
    EXPECT_EQ(test.Provider().PlayerCache().ClubBadgeMask(), before);

    // Who had none is asked again.
    test.Play("without name; fail changeName; press TabBarButtonMainHub[0] guildButton confirmButton confirmButton");
    // A refused name must not count as set, or the player would not be asked for it again.
    EXPECT_FALSE(test.Provider().PlayerCache().IsServerNameSet());
    EXPECT_FALSE(test.Provider().PlayerCache().IsServerClubBadgeSet());
}

TEST(FriendsScreen, RefusedGiftsAreTakenBackAndCanBeCollectedLater) {
    tour::Playtest test({.Account = "week"});
    // Reads the cache anew on each call, so it shows the balance at that moment.
    const auto hearts = [&test] {
        return test.Provider().CurrenciesCache().GetCurrencyAmount(metagame::Currencies::Friendship);
    };
    const std::int64_t before = hearts();
    test.Play("fail collectGift; press rightSideBar/fold friends_label receiveButton; advance 1");
    EXPECT_EQ(hearts(), before);
    // Both requests are refused, so neither the single button nor the joint one may leave hearts
    // behind.
    test.Play("fail sendGift; fail sendAndCollectGifts; press givenButton; advance 1; press sendAndCollectButton");
    EXPECT_EQ(hearts(), before);
    // The button is pressed twice in a row, yet game and server must agree afterwards.
    test.Play("well; expect-in-sync; press-twice sendAndCollectButton; advance 1; expect-in-sync");
    // Compared with the balance before the refusals: the gifts bring 2 hearts in all, and the
    // failed attempts added none.
    EXPECT_EQ(hearts(), before + 2);
}

TEST(Mailbox, TheLetterOfAnUnlockedBossLeadsToIt) {
    tour::Playtest test({.Account = "week"});
    // Gives the club its activity points directly on the server, so that a boss can be unlocked
    // without play.
    test.OnServer(
        [](server::RouteContext& context) { server::Guild::OfPlayer(context).Data().set_activitypoints(1'000'000); });
    // The mailbox is emptied first, so the letter found there is the one about this boss. Another
    // member unlocks it.
    test.Play(R"(without mail; request other0 unlockGuildBoss '{"bossKey":"boss2"}')");
    test.Play("press rightSideBar/fold mailbox_label MailboxEntryView/title go_label; expect GuildBossView");
    // The screen was reached from a letter, but back leads through the club's screens as if the
    // player had walked there.
    test.Play("back; expect GuildHallView; back; expect ClubMenuView");
}

TEST(Profile, ARefusedBlockLeavesTheFriendship) {
    tour::Playtest test({.Account = "week"});
    test.Play(
        "fail blockFriend; press rightSideBar/fold friends_label FriendsItem[0]/nameLabel blockFriendButton "
        "btn_confirm; advance 1; expect removeFriendButton");
    EXPECT_EQ(test.Provider().FriendsCache().CountByStatus(metagame::FriendshipStatus::Approved), 4);
    // Four friends were left after the refused block, so removing one shows 3 of 40.
    test.Play("press removeFriendButton btn_confirm; expect \"3 / 40\"");
}

}  // namespace
}  // namespace ui
