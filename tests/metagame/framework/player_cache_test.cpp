/*
 * Checks a player's progress, public profile and card configuration as the client's caches give
 * them out. The stage tests change the cache directly and read the outcome at once, without
 * waiting for the server. The profile test goes the whole way from server state through a second
 * player's request to the answer in a callback. Each test has a LocalGame of its own, so nothing
 * carries over.
 */
#include <gtest/gtest.h>

#include <optional>
#include <string>
#include <utility>

#include "foundation/storage/local_persistence_player.h"
#include "metagame/economy/store/metagame_store_config.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/framework/player/metagame_player_client.h"
#include "metagame/local_game.h"
#include "protocol/authenticate_payload.pb.h"

namespace {

using battle::MatchType;

TEST(PlayerCache, AdvancesToTheLastStageAndNoFurther) {
    testing::LocalGame game;
    const auto player = game.LogIn();
    metagame::MetagamePlayerCache& cache = player->Provider().PlayerCache();
    cache.SetStageId(MatchType::Campaign, 10);
    cache.OptAdvanceStage(MatchType::Campaign);
    // Stage 10 ends a chapter: the stage is already 11, but until the chapter is advanced too, the
    // pending flag makes it count as 10.
    EXPECT_EQ(cache.CampaignStageId(), 11);
    EXPECT_TRUE(cache.PendingChapter());
    EXPECT_EQ(cache.CampaignStageIdConsideringPendingChapter(), 10);
    EXPECT_EQ(cache.CompleteCampaignStageInfo(), (metagame::PlayerCompleteCampaignStageInfo{true, 10}));
    cache.OptAdvanceChapter();
    // 289 wins lead from 11 to 300, and the other 111 must change nothing.
    for (int win = 0; win < 400; ++win) cache.OptAdvanceStage(MatchType::Campaign);
    EXPECT_EQ(cache.CampaignStageId(), 300);
    EXPECT_FALSE(cache.PendingChapter());
}

// What a chapter's end changes beside the stage.
TEST(PlayerCache, TheEndOfAChapterCallsForItsRewards) {
    testing::LocalGame game;
    const auto player = game.LogIn();
    metagame::MetagamePlayerCache& cache = player->Provider().PlayerCache();
    foundation::LocalPersistencePlayer& remembered = player->Provider().LocalPersistence();
    const auto win = [&](std::int32_t stageId) {
        // Both marks are set to seen first, so true in the returned pair means that this very win
        // has cleared the mark.
        remembered.SetOfferTabSeen("advancement_rewards", true);
        remembered.SetForestRunSeen(true);
        cache.SetStageId(MatchType::Campaign, stageId);
        cache.OptAdvanceStage(MatchType::Campaign);
        return std::pair(!remembered.GetOfferTabSeen("advancement_rewards"), !remembered.ForestRunSeen());
    };
    EXPECT_EQ(win(9), std::pair(false, false));
    EXPECT_EQ(win(10), std::pair(true, false));
    // Stage 60 clears the forest run but leaves the rewards tab alone, which stage 10 does clear.
    EXPECT_EQ(win(60), std::pair(false, true));
}

TEST(PlayerCache, OthersSeeThePlayersDeck) {
    testing::LocalGame game;
    const auto player = game.LogIn("player");
    const std::string id = player->Provider().PlayerCache().PublicId();
    game.Server().As(id, [](server::RouteContext& context) {
        protos::AuthenticatePayload& state = context.State();
        state.mutable_dataplayer()->set_username("Ada");
        protos::DataInventoryHero& hero = *state.add_heroes();
        hero.set_id("draco");
        hero.set_iteminfoid("hero_fir_draco");
        hero.set_tier(protos::E);
        hero.set_baselevel(20);
        state.clear_datadecks();
        protos::DataDeck& deck = *state.add_datadecks();
        deck.set_deckkey("campaign");
        deck.add_heroids("draco");
        deck.add_heroids("00000000-0000-0000-0000-000000000000");
    });
    const auto other = game.LogIn("other");
    std::optional<metagame::PublicPlayerProfile> profile;
    other->Provider().PlayerClient().GetPublicPlayerProfile(
        id, {"campaign"}, metagame::Unguarded([&](const auto& seen) { profile = seen; }));
    ASSERT_TRUE(game.Until([&] { return profile.has_value(); }));
    EXPECT_EQ(profile->Username, "Ada");
    const metagame::Deck& deck = profile->Decks.at("campaign");
    ASSERT_EQ(deck.Heroes.size(), 2u);
    // The second id belongs to no hero. It stays as a null slot instead of closing up, so
    // positions in the deck are kept.
    EXPECT_EQ(deck.Heroes[1], nullptr);
    // Checked first, so that the comparison below can't pass with 0 on both sides. The null slot
    // adds nothing to the power.
    EXPECT_GT(profile->GetPower("campaign"), 0);
    EXPECT_EQ(profile->GetPower("campaign"), deck.Heroes[0]->Power());
    EXPECT_EQ(profile->GetPower("nothing"), 0);
}

TEST(PlayerCache, NewerServersHaveOtherMonthlyCards) {
    testing::LocalGame game;
    const auto player = game.LogIn();
    metagame::MetagameConfigCache& configs = player->Provider().ConfigCache();
    // Looks the card up anew on each call, so no pointer is held across UpdateCache. The key must
    // exist, as the result is used at once.
    const auto daily = [&](const char* key) {
        return configs.StoreConfig().GetMonthlyCardConfig(key)->DailyRewards.at(0).Amount;
    };
    // The number decides which cards apply: the same key pays 100 with 6 and 80 with 7, where the
    // v2 key pays 80 as well.
    configs.UpdateCache(6);
    EXPECT_EQ(daily("monthlycard_standard"), 100);
    configs.UpdateCache(7);
    EXPECT_EQ(daily("monthlycard_standard"), 80);
    EXPECT_EQ(daily("monthlycard_standard_v2"), 80);
}

}  // namespace
