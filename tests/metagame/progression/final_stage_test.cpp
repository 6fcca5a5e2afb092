/*
 * Checks what the end of a row of stages means: the last stage pays a single time, and having won
 * it is remembered. The first test fights real battles through the client and then moves the
 * player to a second server with more stages. The other two set the progress inside the server,
 * and either advance it there or log in to see what the client is told.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <nlohmann/json.hpp>

#include "engine/device/files.h"
#include "metagame/economy/economy_game.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/local_game.h"
#include "metagame/progression/battles.h"
#include "metagame/progression/match/metagame_match_client.h"
#include "metagame/progression/match/stage_match.h"
#include "protocol/authenticate_payload.pb.h"
#include "server/handlers/match/mode_progress.h"
#include "server/records/progression.pb.h"
#include "server/typed_config.h"

namespace {

using battle::MatchType;

TEST(FinalStage, OfTheCampaignPaysOnceAndLeadsOnWhenMoreStagesCome) {
    auto stages = nlohmann::json::parse(engine::ReadFile(HC_SOURCE_DIR "/content/stages.json").value());
    // With one stage left, the first is also the last, so a single win ends the campaign.
    stages["CampaignStages"] = nlohmann::json::array({stages["CampaignStages"][0]});
    const testing::GameContent oneStage({{"stages", stages.dump()}});
    testing::LocalGame game({.ContentFolder = oneStage.Folder()});
    auto player = game.LogIn();
    // Both rounds fight stage 1, as there is no second one to go to. Both are won, but only the
    // first brings rewards.
    for (const bool pays : {true, false}) {
        ASSERT_TRUE(game.Settle(*player));
        metagame::MetagameProvider& provider = player->Provider();
        const auto* stage = provider.ConfigCache().StagesConfig().GetStageConfig(MatchType::Campaign, 1);
        ASSERT_TRUE(game.Wait(provider.MatchClient().StartMatch(MatchType::Campaign, 0)));
        const auto match = metagame::BuildPlayerMatch(provider, MatchType::Campaign, 0, *stage);
        const auto result = game.Wait(provider.MatchClient().ReportMatch(testing::Play(*match), stage));
        ASSERT_TRUE(result.Data.Won);
        EXPECT_EQ(!result.Data.Rewards.empty(), pays);
    }

    const std::string data = game.Device().Folders().persistent;
    // The first server goes on running on its own folder until the test ends, so the later one
    // gets a copy.
    std::filesystem::copy(data + "/server", data + "/later", std::filesystem::copy_options::recursive);
    server::GameServer later({.ContentFolder = HC_SOURCE_DIR "/content", .DataFolder = data + "/later"});
    // MoveTo calls the clock function at once and Advance calls it later, so it has to be there
    // even though it does nothing.
    game.MoveTo({later.Port(), later.CertificateFile(), [](std::int64_t) {}});
    player.reset();
    EXPECT_EQ(game.LogIn()->Provider().PlayerCache().CampaignStageId(), 2);
}

TEST(FinalStage, OfTheWorldTowerPaysOnce) {
    testing::LocalGame game;
    const std::string playerId = game.LogIn()->Provider().PlayerCache().PublicId();
    game.Server().As(playerId, [](server::RouteContext& context) {
        const auto& top = server::Config<metagame::MetagameStagesConfig>(context).WorldTowerStages.back();
        context.Player().set_worldtowerstageid(top.Id);
        EXPECT_FALSE(server::Advance(context, MatchType::WorldTower, top, {}, {}).empty());
        EXPECT_TRUE(server::Advance(context, MatchType::WorldTower, top, {}, {}).empty());
    });
}

TEST(FinalStage, WonOnAnEarlierServerStaysWon) {
    testing::LocalGame game;
    // The player lives only as long as this statement, which leaves the account free for the
    // log-ins below.
    const std::string playerId = game.LogIn()->Provider().PlayerCache().PublicId();
    std::int32_t last = 0;
    game.Server().As(playerId, [&](server::RouteContext& context) {
        last = server::Config<metagame::MetagameStagesConfig>(context).CampaignStages.back().Id;
        context.Player().set_campaignstageid(last);
        // The stage id alone can't tell who stands before the last stage from who has won it. This
        // record does.
        context.Own<server::records::FinalStages>().set_campaign(last);
    });
    // The second log-in shows that the first one hasn't lost what the old record said.
    for (int logIn = 0; logIn < 2; ++logIn)
        EXPECT_TRUE(game.LogIn()->Provider().PlayerCache().IsStageWon(MatchType::Campaign, last));
}

}  // namespace
