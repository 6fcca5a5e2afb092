/*
 * Checks which features are open to a player, by campaign stage, VIP experience and club
 * experience. The fixture writes progress into the server's state and logs in again, so the flags
 * see it as the client receives it. Only the gym's unlock stage is set directly in the client's
 * configuration. One shared text member takes the explanation of each check.
 */
#include <gtest/gtest.h>

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/local_game.h"
#include "protocol/authenticate_payload.pb.h"

namespace {

using metagame::FeatureFlag;

struct FeatureFlags : testing::Test {
    // Logs in as a player who has come that far.
    metagame::MetagameFeatureFlagCache& At(std::int32_t stage, bool pendingChapter, std::int64_t exp = 0,
                                           std::int64_t vipExp = 0) {
        // The first log-in provides the id that the server needs; the second, after the edit,
        // brings the changed state to the client. The returned cache belongs to that player, so
        // the next call of At leaves an earlier reference dangling.
        if (!player) player = game.LogIn();
        game.Server().As(player->Provider().PlayerCache().PublicId(), [&](server::RouteContext& context) {
            context.Player().set_campaignstageid(stage);
            context.Player().set_pendingchapter(pendingChapter);
            context.Player().set_exp(exp);
            context.Player().set_vipexp(vipExp);
        });
        player.reset();
        player = game.LogIn();
        return player->Provider().FeatureFlagCache();
    }

    // Declared before player, so that it is destroyed after it.
    testing::LocalGame game;
    std::unique_ptr<metagame::HeadlessPlayer> player;
    std::string text;
};

TEST_F(FeatureFlags, OpenAfterTheirStage) {
    struct Case {
        std::int32_t Unlock, Playing;
        bool PendingChapter, Open;
        const char* Text;
    };
    for (const Case& expected : std::initializer_list<Case>{{5, 5, false, false, "Complete stage 1-5 to unlock"},
                                                            {5, 6, false, true, "Complete stage 1-5 to unlock"},
                                                            {10, 11, true, false, "Opens in the next chapter"},
                                                            {0, 1, false, true, ""},
                                                            {-1, 20, false, false, "Coming soon"},
                                                            {512, 20, false, false, ""}}) {
        SCOPED_TRACE(expected.Unlock);
        const auto& flags = At(expected.Playing, expected.PendingChapter);
        // Has to follow At, which replaces the player. Unlock 5 means that stage 5 must be won:
        // playing 5 is closed, playing 6 open, and 11 with a chapter pending doesn't yet count as
        // past 10.
        player->Provider().ConfigCache().FeatureFlagConfig().StageIds["Gym"] = expected.Unlock;
        EXPECT_EQ(flags.IsGymEnabled(text), expected.Open);
        EXPECT_EQ(flags.CheckStage(FeatureFlag::Gym), expected.Open);
        // The text is written even when the gym is open, and emptied where there is nothing to
        // say, or the previous row's words would remain.
        EXPECT_EQ(text, expected.Text);
    }
}

TEST_F(FeatureFlags, VipLevelsAndTheClubsLevelCount) {
    EXPECT_FALSE(At(2, false).IsGameplayTimeScaleButtonEnabled("2x", text));
    EXPECT_EQ(text, "Complete stage 1-3 or reach VIP level 1 to unlock 2x speed");
    EXPECT_TRUE(At(2, false, 0, 100).IsGameplayTimeScaleButtonEnabled("2x", text));
    EXPECT_EQ(text, "");

    EXPECT_FALSE(At(61, false).IsGuildEnabled(text));
    EXPECT_EQ(text, "Guild unlocks at club level 3");
    EXPECT_TRUE(At(61, false, 100000).IsGuildEnabled(text));
}

}  // namespace
