/*
 * Checks the campaign tab from two sides. The first tests call the reward and layout functions
 * directly with small tables, while the CampaignTab tests drive a whole game through Playtest
 * scripts. A script is a string of steps parted by semicolons and played in order, so a failure
 * set up with `fail` stands before the press that sends the request. The outcome is then read from
 * the metagame caches, the local persistence or the number of open screens.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/game.h"
#include "engine/driver/driver.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/timer/metagame_timer_cache.h"
#include "tour/playtest/playtest.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/campaign/flow/vc_present_flow.h"
#include "ui/screens/campaign/idle/idle_reward_items.h"
#include "ui/screens/campaign/idle/reward_pile_view.h"
#include "ui/screens/campaign/tab/strip/stage_strip_layout.h"

namespace ui {
namespace {

using metagame::Currency;

TEST(RewardPile, GrowsQuicklyAtFirst) {
    const struct {
        float Share;
        bool ForceSomeGold;
        int Level;
    } cases[] = {{-1, false, 1},    {0, false, 1},     {0, true, 2},      {0.013f, false, 1}, {0.015f, false, 2},
                 {0.06f, false, 3}, {0.22f, false, 4}, {0.83f, false, 4}, {0.84f, false, 5},  {1, true, 5}};
    for (const auto& row : cases) EXPECT_EQ(GetRewardPileLevel(row.Share, row.ForceSomeGold), row.Level) << row.Share;
}

// The VIP percentage is a bonus on top of the base, so 1000 soft at 25 splits into 800 and 200
// (1000 * 25 / 125), not 750 and 250. For 4 hero-exp the same sum gives 0.8, less than one whole
// unit, so the entry stays unsplit, as does the dust at 0 percent.
TEST(IdleRewardItems, TheVipShareStandsBesideItsCurrency) {
    metagame::ListedItems items;
    // The items go in out of their display order, so the expected list also proves the sort. They
    // are cloned because the braced list dies with the loop.
    for (const Currency& item : {Currency("hard", 1), {"currency_dust", 7}, {"hero-exp", 4}, {"soft", 1000}}) {
        items.push_back(item.Clone());
    }
    SeparateVipItem(items, "soft", 25);
    SeparateVipItem(items, "hero-exp", 25);
    SeparateVipItem(items, "currency_dust", 0);
    SortIdleRewards(items);
    std::vector<Currency> shown;
    // The cast to a reference throws if an entry is not a Currency, so a foreign item fails the
    // test.
    for (const auto& item : items) shown.push_back(dynamic_cast<Currency&>(*item));
    EXPECT_EQ(shown, (std::vector<Currency>{
                         {"soft", 800}, {"soft", 200, true}, {"hero-exp", 4}, {"currency_dust", 7}, {"hard", 1}}));
}

// The scroll position must put the current stage at half the viewport and still lie between 0 and
// Width - Viewport. The strip therefore needs room beside its outer stages. With a count of 1 the
// single stage is both the first and the last.
TEST(StageStrip, EveryStageCanBeScrolledToTheMiddle) {
    constexpr float Viewport = 1080;
    for (const std::size_t count : {1u, 3u, 17u}) {
        std::vector stages(count, StageKind::Simple);
        stages.back() = StageKind::Last;
        for (std::size_t current = 0; current < count; ++current) {
            const StageStripLayout layout = LayOutStages(stages, current, Viewport);
            EXPECT_NEAR(layout.Centers[current] - layout.CenterPosition, Viewport / 2, 0.01);
            EXPECT_GE(layout.CenterPosition, -0.01);
            EXPECT_LE(layout.CenterPosition, layout.Width - Viewport + 0.01f);
        }
    }
}

class CampaignTab : public ::testing::Test {
protected:
    // Counts the presenter's entries: 1 means nothing has opened over the main hub, 2 means one
    // screen has.
    std::size_t Screens() { return test.Game().Screens().Presenter().Entries().size(); }
    // Gives the tests the flow itself, so that they can call it without a button and keep the
    // result it returns.
    VcPresentFlow& Flow() { return test.Game().Screens().MainHubVc().Get()->Flow().VcPresent(); }

    // GoogleTest builds a new fixture for each test, so no test sees what another has collected or
    // opened.
    tour::Playtest test{{.Account = "week"}};
};

// The two back keys follow each other without a pause, yet the counter must stand at 1. Soft is
// set to 0 first, so a balance above it can come from the collect.
TEST_F(CampaignTab, TheBackKeyCollectsThePileOnceAndItGrowsAgain) {
    test.Play("have soft 0; press rewardPileButton; expect TimerRewardsPopupView; back; back; advance 2");
    EXPECT_GT(test.Provider().CurrenciesCache().Soft(), 0);
    EXPECT_EQ(test.Provider().LocalPersistence().OxiRewardsCollectCounter(), 1);
    EXPECT_EQ(test.Provider().LocalPersistence().RewardPileLastLevel(), 1);
    test.ExpectInSync();
}

TEST_F(CampaignTab, ARefusedCollectIsToldAndThePileGoesOnGrowing) {
    test.Play("have soft 0; fail timerHandler.collectRewards; press rewardPileButton collectButton");
    // Thirteen hours later the pile reaches level 5, which shows that the refused collect did not
    // start it over.
    test.Play("press error_generic_button; expect-no TimerRewardsPopupView; well; skip 13h; advance 3");
    EXPECT_EQ(test.Provider().CurrenciesCache().Soft(), 0);
    EXPECT_EQ(test.Provider().LocalPersistence().RewardPileLastLevel(), 5);
}

TEST_F(CampaignTab, TheLastFastRewardClosesItsPopupButShowsTheRewards) {
    test.Play("press fastRewardButton");
    // The rest of the test depends on exactly one use being left, so it stops here otherwise.
    ASSERT_EQ(test.Provider().TimerCache().FastRewardUsesLeft(), 1);
    test.Play("press collectButton; expect RewardPopupView; advance 3; back; advance 2");
    EXPECT_EQ(Screens(), 1u);
    test.Play(R"(press fastRewardButton; expect "Left today: 0"; skip 2h; expect "Left today: 1")");
}

TEST_F(CampaignTab, ARefusedFastRewardIsNotUsedUp) {
    test.Play("fail timerHandler.collectFastRewards; press fastRewardButton collectButton error_generic_button");
    test.Play("well; advance 3");
    EXPECT_EQ(test.Provider().TimerCache().FastRewardUsesLeft(), 1);
}

TEST_F(CampaignTab, TwoQuickPressesOfBeginOpenOneScreen) {
    test.Play("press-twice btn_begin; expect MatchSetupView; advance 1");
    EXPECT_EQ(Screens(), 2u);
}

TEST_F(CampaignTab, AWonStageIsCelebratedOnceAndTheRoadMovesOn) {
    test.Play(R"(stage 22; expect "3-2")");
    // Moves the stage on in the cache without a battle, which is enough for the tab to celebrate
    // and to go from 3-2 to 3-3.
    test.Provider().PlayerCache().OptAdvanceStage(battle::MatchType::Campaign);
    test.Play(
        R"(expect campaign_stage_won; expect "3-3"; advance 8; expect "Stage 3/12"; expect-no campaign_stage_won)");
    // The flag must be cleared once the celebration has run, or it could be shown again.
    EXPECT_FALSE(test.Provider().PlayerCache().CompleteCampaignStageInfo().HasCompletedCampaignStage);
    EXPECT_THAT(test.Problems(), ::testing::IsEmpty());
}

TEST_F(CampaignTab, CollectingByTheButtonCompletesItsLesson) {
    test.Play("untaught TimerRewardsUnlocked; press rewardPileButton; advance 1; press collectButton; advance 2");
    EXPECT_TRUE(test.Provider().LocalPersistence().TimerRewardsCollectedOnce());
    test.ExpectInSync();
}

TEST_F(CampaignTab, TheTowerOpensOnceForTwoQuickPresses) {
    // Both calls are made before the script runs any step, so the second meets the first still
    // under way and is cancelled.
    const auto first = Flow().PresentWorldTower(), second = Flow().PresentWorldTower();
    test.Play("expect SelectTowerModeView; advance 1");
    EXPECT_TRUE(first.Succeeded() && second.IsCancelled());
    EXPECT_EQ(Screens(), 2u);
}

TEST_F(CampaignTab, ALockedTowerOpensNothing) {
    test.Play("stage 7");
    const auto presented = Flow().PresentWorldTower();
    test.Play("advance 1");
    // Success here does not mean that a screen opened; the count below shows that none did.
    EXPECT_TRUE(presented.Succeeded());
    EXPECT_EQ(Screens(), 1u);
}

TEST_F(CampaignTab, TimeConsumablesAreOfferedOnlyWhenTheyCoverTheCost) {
    test.Play("have soft 0; give timeconsumable_soft_2h 1");
    // Neither cost may open the popup: 0 needs nothing, and two billion is more than one two-hour
    // consumable covers. The cost of 1000 further down is within its reach.
    Flow().TryPresentUseTimeConsumables({{"soft", 0}}).Forget();
    Flow().TryPresentUseTimeConsumables({{"soft", 2'000'000'000}}).Forget();
    test.Play("advance 1");
    EXPECT_EQ(Screens(), 1u);
    Flow().TryPresentUseTimeConsumables({{"soft", 1000}}).Forget();
    test.Play("expect UseTimeConsumablesPopupView");
}

}  // namespace
}  // namespace ui
