/*
 * Checks which notifications reach the platform when the game is left, resumed or quit. The tests
 * raise the platform's events themselves and then compare the text lines in its call log, or read
 * the push registration from its file. Some play the whole game through Playtest, while others set
 * up a Notifications module of their own with a chosen configuration. A module has to be started,
 * by a frame or by hand, before a pause makes it schedule anything.
 */
#include "services/notifications/notifications.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "analytics/pipeline/player_profile.h"
#include "device_calls.h"
#include "engine/device/files.h"
#include "services/network/app_date_time.h"
#include "tour/playtest/playtest.h"

namespace {

using namespace std::chrono_literals;
using services::GameNotification;
using services::Notifications;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;

// Forgets the earlier calls first, so the result holds just what this one event caused. It is
// returned as a copy, so the next call can clear the log without touching a result that a test
// still holds.
std::deque<std::string> CallsOnPause(bool paused) {
    engine::Platform& platform = engine::Device::Current().Platform();
    platform.ForgetCalls();
    platform.Paused.Raise(paused);
    return DeviceCalls();
}

// A file that does not exist reads as "", so a test can check that nothing was registered.
std::string PushRegistration() {
    return engine::ReadFile(engine::Device::Current().Folders().persistent + "/push.json").value_or("");
}

TEST(Notifications, TheGamesAreScheduledOnLeavingAndClearedOnReturn) {
    tour::Playtest test({.Account = "week"});
    // The clock moves by five hours after the start. A wait worked out from it would miss the
    // 259200 s below, which are 3 days of 86400 s, by 18000 s.
    test.Play("start; set-clock -5h");
    EXPECT_THAT(PushRegistration(), HasSubstr(test.PlayerId()));
    const auto left = CallsOnPause(true);
    EXPECT_THAT(left, Contains(HasSubstr("player_idle_0_days in 259200 s"))) << "whatever the device's clock says";
    EXPECT_THAT(left, Contains(AllOf(HasSubstr("will_finish_in_4_hours"), HasSubstr("4h left"))));
    for (const char* id : {"notification_oxi_rewards_nearly_full", "notification_weekly_quest",
                           "notification_player_idle_2_days", "notification_hours_oxi_rewards_0"})
        EXPECT_THAT(left, Contains(HasSubstr(id)).Times(1));

    const auto back = CallsOnPause(false);
    EXPECT_THAT(back, Contains("cancel notifications"));
    EXPECT_THAT(back, Not(Contains(HasSubstr("notification_"))));
}

TEST(Notifications, WhatIsLockedRemindsNobody) {
    tour::Playtest test({.Account = "day"});
    test.Play("stage 1; start");
    const auto left = CallsOnPause(true);
    // Counting the idle reminders shows that scheduling did run, so the ids that must not appear
    // below are not absent merely because the list is empty.
    EXPECT_THAT(left, Contains(HasSubstr("notification_player_idle")).Times(3));
    for (const char* id : {"oxi_rewards", "double_bounty_rewards", "double_gauntlet_rewards", "kings_road"})
        EXPECT_THAT(left, Not(Contains(HasSubstr(id))));
}

TEST(Notifications, ThoseOfAPlayerWhoQuitsStay) {
    tour::Playtest test({.Account = "day"});
    test.Play("back; press btn_ok; advance 1");
    ASSERT_TRUE(test.HasQuit());
    engine::Device::Current().Platform().Quitting.Raise();
    // Searches backwards for the latest cancel. The range from rbegin to it holds the calls made
    // after that cancel, newest first. Both iterators must belong to the same deque, which works
    // because DeviceCalls returns a reference.
    const auto cleared = std::find(DeviceCalls().rbegin(), DeviceCalls().rend(), "cancel notifications");
    EXPECT_THAT(std::vector(DeviceCalls().rbegin(), cleared), Contains(HasSubstr("notification_player_idle_0_days")));
}

TEST(Notifications, EachGoesOutInItsOwnStyleAndRetentionFollows) {
    tour::Playtest test({.Account = "none"});
    Notifications module({.Config = {.RetentionNotifications = {{"Miss you", "Come back"}}, .RetentionDays = {1, 3}}});
    const auto scheduler = [] {
        const auto now = services::AppDateTime::UtcNow();
        // The first entry is due at once and is expected nowhere below. The two twins share an id
        // and must both go out, the first with its 3600.9 s cut to 3600. A picture's address wins
        // over its name, and a name alone gets the prefix "notification_".
        return std::vector<GameNotification>{
            {.AnalyticsId = "now", .FireUtcDate = now},
            {.Title = "T", .Message = "M", .AnalyticsId = "twin", .FireUtcDate = now + 3600s + 900ms},
            {.AnalyticsId = "twin", .FireUtcDate = now + 1min, .PictureUrl = "http://p", .PictureName = "ball"},
            {.AnalyticsId = "local", .FireUtcDate = now + 1min, .PictureName = "ball"},
            {.AnalyticsId = "styled", .FireUtcDate = now + 1min, .TitleColor = "red"}};
    };
    module.RegisterLocalScheduler("game", scheduler);
    // The same name is registered a second time, yet each notification must go out once.
    module.RegisterLocalScheduler("game", scheduler);
    EXPECT_THAT(CallsOnPause(true), IsEmpty()) << "before its first frame";
    CallsOnPause(false);
    test.Play("advance 0.1");

    const char *const first = "notify retention1 in 86400 s: Miss you / Come back", *const third = "notify retention3 ";
    // ElementsAre also fixes the order: old notifications are cancelled first, then the game's
    // follow as the scheduler listed them, and retention comes last.
    EXPECT_THAT(
        CallsOnPause(true),
        ElementsAre("cancel notifications", "notify twin in 3600 s: T / M",
                    AllOf(StartsWith("notify twin in 60 s"), HasSubstr("http://p"), Not(HasSubstr("ball"))),
                    HasSubstr(R"("pictureName":"notification_ball")"),
                    AllOf(StartsWith("notify styled in 60 s"), HasSubstr(R"("backgroundIcon":"notification_")")), first,
                    StartsWith(third)));
    // On return the game's own notifications are gone, but the retention ones are scheduled again.
    EXPECT_THAT(CallsOnPause(false), ElementsAre("cancel notifications", first, StartsWith(third)));
}

TEST(Notifications, TheSettingsSwitchEachPartOff) {
    tour::Playtest test({.Account = "none"});
    analytics::PlayerProfile::SetPlayerId("ann");
    const auto leaveWith = [](services::NotificationsConfig config) {
        config.RetentionNotifications = {{"Miss you"}};
        config.RetentionDays = {1};
        // The module lives only for this call. Starting it by hand spares the wait for a frame.
        Notifications module({.Config = config, .disableAutomaticStartup = true});
        module.StartManually();
        return CallsOnPause(true);
    };
    EXPECT_THAT(leaveWith({.Enable = false}), IsEmpty());
    // A minimum above the device's SDK level acts like Enable = false: not even a cancel is sent.
    EXPECT_THAT(leaveWith({.MinSdkVersion = 1000}), IsEmpty());
    // Has to be checked here, because the modules that follow do write the file.
    EXPECT_EQ(PushRegistration(), "");
    EXPECT_THAT(leaveWith({.PushEnable = false}), Contains(HasSubstr("retention1")));
    EXPECT_THAT(PushRegistration(), HasSubstr("user-id"));
    // Retention needs both its own switch and the local one; without either, just the cancel
    // remains.
    EXPECT_THAT(leaveWith({.LocalEnable = false}), ElementsAre("cancel notifications"));
    EXPECT_THAT(leaveWith({.RetentionEnable = false}), ElementsAre("cancel notifications"));
    EXPECT_THAT(PushRegistration(), HasSubstr("\"ann\""));
}

}  // namespace
