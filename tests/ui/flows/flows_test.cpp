/*
 * Checks flows that span several screens: popups that must open once or queue up, errors that lead
 * home, links from outside, and an event timer. The tests start a flow in code, let the playtest
 * press and pass time, and then read two things: the state of the returned task and the number of
 * entries on the stack. The hub is the bottom entry, so a size of 1 means home.
 */
#include <gtest/gtest.h>

#include "app/game.h"
#include "engine/device/device.h"
#include "engine/device/platform.h"
#include "engine/driver/driver.h"
#include "foundation/time/safe_clock.h"
#include "metagame/heroes/hero/hero.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "protocol/authenticate_payload.pb.h"
#include "tour/playtest/playtest.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/parts/timer_event_end.h"
#include "ui/framework/popups/info_popup.h"
#include "ui/framework/popups/screens.h"
#include "ui/framework/root/result_resolving.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"

namespace ui {
namespace {

class Flows : public ::testing::Test {
protected:
    VCPresenter& Stack() { return test.Game().Screens().Presenter(); }
    // Needs the hub at the bottom of the stack; the entry is looked up anew on each call.
    ViewController& Hub() { return *Stack().Entries().front().ViewController; }

    tour::Playtest test{{.Account = "week"}};
};

TEST_F(Flows, TheStarRewardsOpenOnceForTwoQuickPresses) {
    const Task<> first = Hub().Flow().ForestRun().ShowStarProgressRewardListPopup("iconStar");
    // Asked for before a frame has passed, so the first popup is not on the stack yet. The second
    // request is cancelled instead of queued.
    const Task<> second = Hub().Flow().ForestRun().ShowStarProgressRewardListPopup("iconStar");
    test.Play("advance 1");
    EXPECT_TRUE(first.Succeeded() && second.IsCancelled());
    EXPECT_EQ(Stack().Entries().size(), 2u);
}

TEST_F(Flows, AFailureIsToldBeforeItLeadsHome) {
    // Puts something above the hub, so that going home has something to close.
    Hub().PresentStackPopup(CreateInfoPopupViewController(Hub().Factory())).Forget();
    test.Play("advance 1");
    const Task<> resolved = ResolveWithBackToMainMenuOnError(metagame::Error("error_get_guild"), test.Game().Screens(),
                                                             MainHubTab::None, {});
    test.Play("expect error_get_guild");
    // Hub, popup and error: nothing is closed before the player has confirmed the message.
    EXPECT_EQ(Stack().Entries().size(), 3u);
    test.Play("press error_generic_button; advance 1");
    // Cancelled and not succeeded, so whatever awaits it doesn't carry on after the way home.
    EXPECT_TRUE(resolved.IsCancelled());
    EXPECT_EQ(Stack().Entries().size(), 1u);
}

TEST_F(Flows, RewardsWaitForEachOtherAndForTheIntrosOfNewHeroes) {
    test.Play("press quests_label");  // the hub would show new heroes by itself
    const metagame::HeroPtr hero = test.Provider().HeroCache().GetAllHeroes().front();
    const metagame::ListedItems prize = {hero};
    const Task<> first = Hub().Flow().Reward().ShowRewards(prize, "");
    const Task<> second = Hub().Flow().Reward().ShowRewards(prize, "");
    test.Play("expect RewardPopupView; advance 1");
    // Hub, quests and one reward popup; the second reward is waiting.
    EXPECT_EQ(Stack().Entries().size(), 3u);
    // A hero is new while the album lacks it.
    test.Provider().PortraitCache().UpdateCache({});
    // Must happen while the album is empty, or the hero wouldn't count as new. The album is filled
    // again only afterwards.
    test.Provider().HeroCache().AddHeroes({hero->CloneHero()});
    test.Provider().PortraitCache().AddPortraits(test.Provider().HeroCache().GetAllHeroes());
    test.Play("back; expect HeroIntroView; expect-no RewardPopupView");
    // Closing the popup is not enough: the first reward lasts until the intro is closed as well.
    EXPECT_FALSE(first.IsDone());
    Stack().Back().Forget();
    test.Play("expect RewardPopupView; advance 1");
    EXPECT_TRUE(first.Succeeded() && !second.IsDone());
    test.Play("back; expect-no RewardPopupView");
    EXPECT_TRUE(second.Succeeded());
}

TEST_F(Flows, AReplayLinkLeadsHomeAndOtherLinksDoNothing) {
    test.Play("press rightSideBar/fold mailbox_label");
    // An invitation link must leave the open mailbox where it is.
    Device::Current().Platform().DeepLinkOpened.Raise("https://hero-club.example/?invite=7");
    test.Play("advance 1; expect MailboxView");
    Device::Current().Platform().DeepLinkOpened.Raise("https://hero-club.example/?replay=42");
    test.Play("expect-no MailboxView");
    // The id is kept for later, as going home comes first.
    EXPECT_EQ(test.Game().Screens().PendingReplayMatchId(), "42");
}

TEST_F(Flows, AnEventsTimerCountsDownAndFinishes) {
    const std::int64_t now = test.Provider().SafeClock().Now();
    const auto event = test.Provider().PlayerEventsCache().GetAvailableEvents(now, true).at(0);
    const auto popup = Hub().Context().ViewLoader().Load<InfoPopupViewController>("InfoPopupView", Hub().Context());
    // Belongs to the popup's view, which the local pointer keeps alive until the last check.
    foundation::SmartText& label = *popup->GetView().messageText;
    popup->AddComponent<TimerEventEndVcComponent>(popup->GetView(), label, test.Provider(), event.Id);
    Stack().PushPopup(popup).Forget();
    // No frame has run since the push, so the component has to write its text right away and not
    // at its first tick.
    EXPECT_EQ(label.Text(), "Ends in " + foundation::ToTimer(event.EventEnd - now));
    // Skips exactly to the end; the two seconds let the timer notice.
    test.Play("skip " + std::to_string(event.EventEnd - now) + "s; advance 2");
    EXPECT_EQ(label.Text(), "Finished");
}

}  // namespace
}  // namespace ui
