/*
 * Plays through the guild screens with scripts of presses and expectations given to
 * Playtest::Play. Other players act through request commands, ChangeGuild edits a guild on the
 * server directly, and the commands fail and well break requests and mend them again. The outcome
 * is read from the screen, from the client's guild cache and from the list of problems the
 * playtest has gathered.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "metagame/framework/metagame_provider.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "server/handlers/guild/guild.h"
#include "server/route_context.h"
#include "tour/playtest/playtest.h"

namespace {

using testing::IsEmpty;

// These paths end in a space, so that more button names can be added to the same press command.
const std::string ToGuild = "press TabBarButtonMainHub[0] guildButton ";
const std::string ToMembers = ToGuild + "membersButton ";
const std::string ToBoss = ToGuild + "goalRushButton ";
const std::string FieldTeam = "press ItemView[0] ItemView[1] ItemView[2] playButton";
// Sent by other0, with $me standing for the id of the player under test.
const std::string KickMe = R"(request other0 kickMember '{"memberId":"$me"}')";

const metagame::MetagameGuildCache& Cache(tour::Playtest& test) {
    return test.Provider().GuildCache();
}

// Changes the guild of a player on the server, and tells its id.
std::string ChangeGuild(tour::Playtest& test, const std::string& member,
                        const std::function<void(protos::DataGuild&)>& change) {
    std::string id;
    // The id is returned right after this call, so the change has to be complete when OnServer
    // returns.
    test.OnServer([&](server::RouteContext& context) {
        auto guild = server::Guild::Find(context, member);
        change(guild->Data());
        id = guild->Data().id();
    });
    return id;
}

TEST(GuildScreens, AGuildIsFoundByItsIdAndTakesAnApplication) {
    tour::Playtest test;
    test.Play("without guild");
    // The guild of the other player at index 5 now takes applications, so joining needs an answer,
    // which other5 gives further down.
    const std::string id =
        ChangeGuild(test, test.Others()[5], [](auto& guild) { guild.set_type("guild_application"); });
    // The first eight characters of the id are enough. A second result in the list would fail the
    // test.
    test.Play(ToGuild +
              fmt::format("searchInputField; type \"{}\"; key enter; expect-no SearchGuildItem[1]", id.substr(0, 8)));
    test.Play("press \"Early Birds\" apply_to_join; expect request_already_sent; expect-no GuildPopupView; advance 4");
    // Applying a second time is refused with a message, and the search stays open.
    test.Play("press \"Early Birds\" apply_to_join; expect error_guild_application_exists; expect SearchGuildView");
    test.Play(
        R"(request other5 manageApplications '{"accept":true,"playerIds":["$me"]}'; press btn_ok; expect GuildHallView)");
    EXPECT_EQ(Cache(test).Guild()->Id, id);
    test.ExpectInSync();
}

TEST(GuildScreens, ALeaderAnswersApplications) {
    tour::Playtest test({.Account = "late"});
    const std::string id = ChangeGuild(test, test.PlayerId(), [](auto& guild) { guild.set_type("guild_application"); });
    test.Play(ToMembers + "manageButton applicationsButton");
    for (const char* other : {"other4", "other6"})
        test.Play(fmt::format(R"(request {} joinGuild '{{"guildId":"{}"}}')", other, id));
    test.Play("expect applicationsCountText \"2 / 100\"");
    // Checked here, before the next script makes a request fail on purpose.
    EXPECT_THAT(test.Problems(), IsEmpty());
    // Ignoring one of the two applications leaves one. The failure is set only afterwards, so that
    // it hits the acceptance and not this step.
    test.Play("press ignoreButton; advance 1; expect applicationsCountText \"1 / 100\"; fail manageApplications");
    // A failed acceptance must leave the application in place, because the second press, after
    // well, still needs somebody to accept.
    test.Play("press acceptAllButton error_generic_button; well; press acceptAllButton");
    test.Play("expect guild_applications_empty; expect guildMembersCountText \"6 / 20\"");
}

TEST(GuildScreens, AnOwnerHandsOverBeforeLeavingAndOnlyGuildScreensClose) {
    tour::Playtest test({.Account = "late"});
    test.Play(ToMembers + "manageButton leaveGuildButton; expect guild_master_cant_leave_guild; advance 4");
    // Once Red Foxes has been promoted, the player's own rights shrink at once: the options button
    // goes here, and the settings button is missing in the next step.
    test.Play("press \"Red Foxes\" moreOptionsButton promote_to_guild_master btn_confirm; expect-no moreOptionsButton");
    test.Play("press manageButton; expect-no settingsButton; press leaveGuildButton btn_leave_guild");
    // Whoever leaves by choice is not told that the guild was lost. The second of waiting gives a
    // late message time to show itself.
    test.Play("expect ClubMenuView; advance 1; expect-no guild_lost");
    EXPECT_FALSE(Cache(test).HasGuild());
    EXPECT_THAT(test.Problems(), IsEmpty());
}

TEST(GuildScreens, AnOwnerWhoHasRemovedEverybodyDisbands) {
    tour::Playtest test({.Account = "late"});
    test.Play(ToMembers +
              "; request other1 leaveGuild; request other2 leaveGuild; request other3 leaveGuild; advance 1");
    // Three members have left by their own request and the last one is kicked here, so the owner
    // is alone and the same leave button now offers to disband.
    test.Play("press \"Red Foxes\" moreOptionsButton kick_from_guild btn_confirm; expect-no \"Red Foxes\"");
    test.Play(
        "press manageButton leaveGuildButton btn_disband_guild; expect ClubMenuView; press guildButton; expect "
        "SearchGuildView");
}

TEST(GuildScreens, ARefusedAnnouncementIsToldAndNotKept) {
    tour::Playtest test({.Account = "late"});
    // The failure is set after the text has been typed, so it meets the confirmation in the next
    // script.
    test.Play(ToMembers + "manageButton announcementsButton announcementInput; type \"Hello\"; fail *");
    test.Play("press btn_confirm; expect error_header; expect-no successfully_modified");
    // Read while requests still fail, so a later success can't hide that the refused text got into
    // the cache.
    EXPECT_EQ(Cache(test).Guild()->RawAnnouncement(), "");
    // The text is not typed again, so the input has to keep it through the refusal.
    test.Play("well; press error_generic_button btn_confirm; advance 1; expect announcementText \"Hello\"");
}

TEST(GuildScreens, WhoeverIsRemovedIsToldOnceAndEndsInTheClub) {
    for (const std::string& way :
         {ToGuild, ToGuild + "storeButton", ToBoss + "nextBossButton playButton", ToBoss + "playButton"}) {
        SCOPED_TRACE(way);
        tour::Playtest test;
        // The second of waiting lets the opened screen get going before the kick. The message is
        // closed once, and the club is expected straight after it.
        test.Play(way + "; advance 1; " + KickMe +
                  "; expect guild_lost; press error_generic_button; expect ClubMenuView");
        EXPECT_THAT(test.Problems(), IsEmpty());
    }
}

TEST(GuildScreens, ADeputyWhoIsRemovedWhileManagingIsTold) {
    for (const char* way :
         {"applicationsButton", "announcementsButton", "mailButton", "settingsButton changeBadgeButton"}) {
        SCOPED_TRACE(way);
        tour::Playtest test;
        // The same other0 first makes the player a deputy and then, in the next script, kicks them
        // while a management screen is open.
        test.Play(R"(request other0 promoteGuildMember '{"MemberId":"$me","Role":"deputy"}')");
        test.Play(ToMembers + "manageButton " + way + "; " + KickMe);
        test.Play("expect guild_lost; press error_generic_button; expect ClubMenuView");
        EXPECT_THAT(test.Problems(), IsEmpty());
    }
}

TEST(GuildScreens, AFightEndsWithTheMembership) {
    tour::Playtest test;
    test.Play(ToBoss + "playButton; " + FieldTeam + "; advance 5; " + KickMe + "; expect guild_lost");
    // The last five seconds give anything left over from the fight time to cause a problem, which
    // the check below would find.
    test.Play("press error_generic_button; expect ClubMenuView; advance 5");
    EXPECT_THAT(test.Problems(), IsEmpty());
}

TEST(GuildScreens, ABossIsUnlockedFoughtAndClosesAfterItsDay) {
    tour::Playtest test({.Account = "late"});
    // Unlocking the boss spends these points, which is why the cache has to show 0 afterwards.
    ChangeGuild(test, test.PlayerId(), [](auto& guild) { guild.set_activitypoints(1000); });
    test.Play(ToBoss + "nextBossButton playButton btn_confirm; expect timerTextTop");
    EXPECT_EQ(Cache(test).Guild()->ActivityPoints, 0);
    // Read before the fight, to show below that one fight takes exactly one try.
    const int tries = Cache(test).GetRemainingTrials("boss2");
    test.Play("press playButton; " + FieldTeam + "; finish-battle; advance 1");
    // Read while the result is on the screen. The same number has to stand after the return to the
    // boss, so the client may neither change it nor count it twice on the way.
    const std::int64_t shownDamage = Cache(test).GetBossLastDamage("boss2");
    test.Play("press tapToContinue; expect chestCountText; press tapToContinue; expect GuildBossView; advance 1");
    EXPECT_EQ(Cache(test).GetRemainingTrials("boss2"), tries - 1);
    EXPECT_EQ(Cache(test).GetBossLastDamage("boss2"), shownDamage);
    // A day later the boss has closed: it is offered for opening again and its timer is gone.
    test.Play("skip 1d; expect to_open; expect-no timerTextTop");
    EXPECT_THAT(test.Problems(), IsEmpty());
}

TEST(GuildScreens, TheLetterAboutAnUnlockedBossLeadsToIt) {
    tour::Playtest test;
    // Puts the points into the guild from which other0's unlocking is paid.
    ChangeGuild(test, test.PlayerId(), [](auto& guild) { guild.set_activitypoints(1000); });
    test.Play(R"(request other0 unlockGuildBoss '{"bossKey":"boss2"}')");
    test.Play("press rightSideBar/fold mailbox_label mailbox_team_hunting_has_started_title btnConfirm");
    // The letter leads straight to the boss, yet going back passes through the guild hall and the
    // club, just as if the player had walked there.
    test.Play(
        "expect guild_boss_name_boss2; expect timerTextTop; back; expect GuildHallView; back; expect ClubMenuView");
    EXPECT_THAT(test.Problems(), IsEmpty());
}

TEST(GuildScreens, ABossWithoutARecordHasNoCountdown) {
    tour::Playtest test;
    // The failure is set before start, so the new log-in gets no answer about the bosses. The
    // screen must still open, and show no countdown.
    test.Play("fail getGuildBosses; start; " + ToBoss + "; expect trialsLabel; advance 3; expect-no timerTextTop");
}

}  // namespace
