/*
 * Tests the tools that play the game by script. The Playtest cases run commands and then compare
 * both ends: the game's caches, reached through Provider, and the account's state, reached through
 * OnServer. The RowsTest cases write a script to a temporary folder, read it with ChooseRows and
 * look at the pictures, contact sheets and error messages that result.
 */
#include "tour/playtest/playtest.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "engine/driver/host.h"
#include "engine/render/image.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/login/headless_player.h"
#include "metagame/social/friends/metagame_friends_cache.h"
#include "metagame/social/friends/metagame_friends_client.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"
#include "server/route_context.h"
#include "tour/contact_sheet.h"
#include "tour/playtest/accounts.h"
#include "tour/tour.h"

namespace tour {
namespace {

using testing::HasSubstr;
using testing::ThrowsMessage;

TEST(Playtest, AnAccountHasWhatItIsSaidToHaveAndWhatItIsGiven) {
    Playtest test({.Account = "late"});
    // The first command sets the balance to 7 and the second adds 5, hence the 12 below.
    test.Play("have hard 7; give hard 5; expect MainHubView");
    EXPECT_EQ(test.Provider().CurrenciesCache().Hard(), 12);
    EXPECT_TRUE(test.Provider().GuildCache().IsOwner());
    EXPECT_EQ(test.Provider().FriendsCache().CountByStatus(metagame::FriendshipStatus::Approved), 4);
    EXPECT_EQ(test.Provider().MailboxCache().GetValidEntries().size(), 2u);

    // Takes away what the account came with, which the checks above have shown to be there.
    test.Play("without guild friends mail; expect MainHubView");
    EXPECT_FALSE(test.Provider().GuildCache().HasGuild());
    EXPECT_EQ(test.Provider().FriendsCache().GetTotalFriends(), 0);
    EXPECT_EQ(test.Provider().MailboxCache().GetValidEntries().size(), 0u);
    EXPECT_THAT([&] { test.Play("give nothing_like_it"); }, ThrowsMessage<std::exception>(HasSubstr("no currency")));
}

TEST(Playtest, GameAndServerShareOneClock) {
    Playtest test({.Account = "day"});
    // Read from the game's clock before the skip and compared with the server's clock after it, so
    // the check fails if only one of them moves.
    const std::int64_t before = test.Provider().SafeClock().Now();
    test.Play("skip 3d; advance 100");
    std::int64_t onServer = 0;
    test.OnServer([&](server::RouteContext& context) { onServer = context.Now(); });
    // Three days and 100 seconds make 259300. The few seconds of tolerance cover the time that
    // passes while the script runs.
    EXPECT_NEAR(static_cast<double>(onServer - before), 3 * 86400 + 100, 3);
    EXPECT_NEAR(static_cast<double>(test.Provider().SafeClock().Now() - onServer), 0, 1);
}

TEST(Playtest, AnswersComeWithinAFewFramesAndASecondPlayerIsHeard) {
    Playtest test({.Account = "week"});
    test.Start();
    // A second player with a session of its own, connected to the same server.
    const auto stranger = test.LogIn(test.Others().back());
    bool asked = false;
    stranger->Provider().FriendsClient().RequestFriendship(test.PlayerId(), metagame::Unguarded([&] { asked = true; }),
                                                           {});
    // Runs a fixed number of frames instead of waiting for the answer, so an answer that needs a
    // fourth frame fails the test.
    for (int frame = 0; frame < 3; ++frame) test.Host().RunFrame();
    EXPECT_TRUE(asked);

    // The player's own approval goes out as a raw request. The start that follows loads the game
    // again before its cache is read.
    test.Play(R"(request me approveFriendship '{"publicId":"$other6"}'; start)");
    EXPECT_EQ(test.Provider().FriendsCache().CountByStatus(metagame::FriendshipStatus::Approved), 5);
}

TEST(Playtest, NoticesWhenTheGameAndTheServerDiffer) {
    Playtest test({.Account = "day"});
    // Must pass first, so that the difference found later can only come from the change below.
    test.ExpectInSync();
    // Changes the balance on the server alone, without telling the game. The account must not have
    // a balance of 1 already, or nothing would differ.
    test.OnServer([](server::RouteContext& context) { SetBalance(context, "hard", 1); });
    EXPECT_THAT([&] { test.ExpectInSync(); }, ThrowsMessage<engine::DriverError>(HasSubstr("differ")));
}

class RowsTest : public testing::Test {
protected:
    // Replaces the previous file. The stream is a temporary, so it is closed and its text written
    // out before ChooseRows opens the file.
    std::vector<Row> Read(const std::string& text) {
        std::ofstream(folder_ / "family.txt") << text;
        return ChooseRows(folder_, {"family"});
    }

    // Must come before folder_, which is initialized from it.
    engine::TemporaryDevice device_;
    const std::filesystem::path folder_ = device_->Folders().persistent;
};

TEST_F(RowsTest, AFailingRowFailsTheTourAndLeavesItsPicture) {
    Tour tour({}, folder_ / "shots");
    // The indented second line continues the row. One that isn't indented would have to begin a
    // new row. The family names the folder of the pictures and their sheet, and the row and the
    // shot name the picture.
    tour.Play(Read("first none: show-view MainButton; shot early\n  expect MainButton\n"));
    EXPECT_TRUE(std::filesystem::exists(folder_ / "shots/family/first-early.png"));
    EXPECT_TRUE(std::filesystem::exists(folder_ / "shots/family.png"));
    EXPECT_TRUE(tour.Conclude());
    // Nothing of that name is on the screen, so the row fails. The tour takes a picture of that
    // moment, and Conclude turns false although the first row went well.
    tour.Play(Read("second none: expect nothing"));
    EXPECT_TRUE(std::filesystem::exists(folder_ / "shots/family/second-failed.png"));
    EXPECT_FALSE(tour.Conclude());
}

TEST_F(RowsTest, PicturesGoOnOnAnotherSheetWhenOneIsFull) {
    engine::WritePng(engine::Image(30, 10), folder_ / "small.png");
    // One more picture than a sheet takes. The same small file is used 101 times, as only the
    // number matters.
    const std::vector<std::filesystem::path> pictures(101, folder_ / "small.png");
    EXPECT_THAT(WriteContactSheets(pictures, folder_, "sheet"),
                testing::ElementsAre(folder_ / "sheet.png", folder_ / "sheet-2.png"));
    // The second sheet holds only what was left over, so it must be lower than the first.
    EXPECT_GT(engine::ReadPng(folder_ / "sheet.png").height, engine::ReadPng(folder_ / "sheet-2.png").height);
}

TEST_F(RowsTest, MistakesAreToldWithTheirPlace) {
    const std::pair<const char*, const char*> cases[] = {
        {"a day: expect x\npress y", "family.txt:2: a row begins"},
        {"a day: expect x\n# again\na week: expect y", "family.txt:3: the name is taken"},
        {"a day: expect \"x", "family.txt:1: a quotation mark"},
        {"a day: press x", "expects nothing"},
    };
    for (const auto& mistake : cases) {
        EXPECT_THAT([&] { Read(mistake.first); }, ThrowsMessage<std::runtime_error>(HasSubstr(mistake.second)));
    }
}

}  // namespace
}  // namespace tour
