/*
 * Plays the hub with its back key, store, wallet and tap feedback. The tests move by script and,
 * where a script can't reach, change the caches or screens of the running game directly and look
 * at what the views make of it.
 */
#include <gtest/gtest.h>

#include "app/running_game.h"
#include "engine/ui/picture.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "ui/framework/root/i_reward_animator.h"
#include "ui/framework/root/scene_wireframe.h"

namespace {

using testing::RunningGame;

TEST(Hub, TheBackKeyLeadsHomeAndThenOut) {
    RunningGame game;
    const auto hasDestinies = [&] {
        // The question has an answer only while the hub's wallet is on the screen; on another tab
        // it comes back empty.
        return game.Game().Screens().RewardAnimator().GetMapItemTypeToDestiny.Ask().has_value();
    };
    game.Play("press TabBarButtonMainHub[4]; expect-no WalletView");
    EXPECT_FALSE(hasDestinies());
    game.Play("back; expect WalletView; expect-no exit_header");
    EXPECT_TRUE(hasDestinies());

    // The second back closes the question that the first one opened, so the game stays open. Only
    // btn_ok ends it.
    game.Play("back; expect exit_header; back; expect-no exit_header");
    EXPECT_TRUE(game.Host().IsOpen());
    game.Play("back; press btn_ok");
    EXPECT_FALSE(game.Host().IsOpen());
}

TEST(Hub, WorksWhileTheStoreDoesNotAnswer) {
    RunningGame game;
    game.Play("ignore scheduleOffers; start");
    // Makes sure that the store really is missing; otherwise the tab would prove nothing.
    ASSERT_FALSE(game.Provider().StoreCache().HasCachedStore());
    game.Play("press TabBarButtonMainHub[4]; expect-no WalletView");
}

TEST(Hub, TellsOnceOfAPurchaseThatCameThrough) {
    RunningGame game;
    game.Play("press buttonProfile");
    // The orders are cleared while the profile covers the hub, so the message has to wait for the
    // way back. A second visit must not bring it again.
    game.Provider().StoreCache().ClearPendingOrders();
    game.Play("expect-no pending_purchased_rewards_on_mailbox; back; expect pending_purchased_rewards_on_mailbox");
    game.Play("press btn_ok; press buttonProfile; back; advance 1; expect-no pending_purchased_rewards_on_mailbox");
}

TEST(Wallet, FollowsTheClubUpToItsLastLevel) {
    RunningGame game({.Account = "new"});
    // 19500 is shown as 19K: the label cuts off and doesn't round up.
    game.Play("have soft 19500; launch; press btn_skip; expect labelSoft 19K");
    const auto fill = [&] { return game.Player().Find("sliderExperience").Get<engine::Picture>()->FillAmount(); };
    EXPECT_FLOAT_EQ(fill(), 0.1f);

    game.Provider().PlayerCache().AddExp(1'000'000'000);
    // The bar doesn't use its whole width: it shows 0.1 for the new club and stops at 0.94,
    // however much experience is added past the last level.
    EXPECT_FLOAT_EQ(fill(), 0.94f);
}

TEST(TapFeedback, AnswersATouchUnlessItIsOnTheException) {
    RunningGame game;
    game.Play("start; pace 0 0; tap 0 100; advance 0.1; expect tapRing; advance 0.5; expect-no tapRing");
    // The place tapped before lies inside this rectangle, so the same tap must now leave no ring.
    game.Game().Screens().TapFeedback().SetExceptionRect(&engine::RectTransform::Of(game.Player().Find("tabHolder")));
    game.Play("tap 0 100; advance 0.1; expect-no tapRing");
}

}  // namespace
