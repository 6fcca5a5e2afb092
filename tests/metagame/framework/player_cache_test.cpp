#include <gtest/gtest.h>

#include "metagame/economy/store/metagame_store_config.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/local_game.h"

namespace {

using battle::MatchType;

TEST(PlayerCache, AdvancesToTheLastStageAndNoFurther) {
    testing::LocalGame game;
    const auto player = game.LogIn();
    metagame::MetagamePlayerCache& cache = player->Provider().PlayerCache();
    cache.SetStageId(MatchType::Campaign, 10);
    cache.OptAdvanceStage(MatchType::Campaign);
    EXPECT_EQ(cache.CampaignStageId(), 11);
    EXPECT_TRUE(cache.PendingChapter());
    EXPECT_EQ(cache.CampaignStageIdConsideringPendingChapter(), 10);
    EXPECT_EQ(cache.CompleteCampaignStageInfo(), (metagame::PlayerCompleteCampaignStageInfo{true, 10}));
    cache.OptAdvanceChapter();
    for (int win = 0; win < 20; ++win) cache.OptAdvanceStage(MatchType::Campaign);
    EXPECT_EQ(cache.CampaignStageId(), 21);
    EXPECT_FALSE(cache.PendingChapter());
}

TEST(PlayerCache, NewerServersHaveOtherMonthlyCards) {
    testing::LocalGame game;
    const auto player = game.LogIn();
    metagame::MetagameConfigCache& configs = player->Provider().ConfigCache();
    const auto daily = [&](const char* key) {
        return configs.StoreConfig().GetMonthlyCardConfig(key)->DailyRewards.at(0).Amount;
    };
    configs.UpdateCache(6);
    EXPECT_EQ(daily("monthlycard_standard"), 100);
    configs.UpdateCache(7);
    EXPECT_EQ(daily("monthlycard_standard"), 80);
    EXPECT_EQ(daily("monthlycard_standard_v2"), 80);
}

}  // namespace
