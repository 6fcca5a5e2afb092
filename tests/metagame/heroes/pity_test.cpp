/*
 * Checks two promises of a summon against a real server, with the hero content narrowed until the
 * expected outcome is known beforehand. Each test edits the parsed hero.json, writes it out
 * through GameContent and starts a LocalGame on that folder, so the content has to exist before
 * the game does. The scrolls are earned on the server's side; the summon is then asked for by the
 * client, and frames run until its answer is there.
 */
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "metagame/economy/economy_game.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "metagame/heroes/summon/summon_result.h"
#include "protocol/authenticate_payload.pb.h"
#include "server/handlers/economy/balances.h"

namespace {

// The game's heroes, of whom a summon only brings common ones.
std::string OnlyCommonHeroes() {
    auto heroes = nlohmann::json::parse(engine::ReadFile(HC_SOURCE_DIR "/content/hero.json").value());
    heroes["Summons"]["basic"]["Pool"]["OddsPerRarity"] = {100, 0, 0};
    return heroes.dump();
}

TEST(Summons, BadLuckComesToAnEnd) {
    auto heroes = nlohmann::json::parse(OnlyCommonHeroes());
    // Common heroes have all the odds, so a 3 can only come from this rule. Two summons bring a 1,
    // the third is lifted to a 3 and the count begins again, which makes 113 twice in six summons.
    heroes["Summons"]["basic"]["EliteAfter"] = 2;
    const testing::GameContent content({{"hero", heroes.dump()}});
    testing::LocalGame game(server::ServerOptions{.ContentFolder = content.Folder()});
    const auto player = game.LogIn();
    metagame::MetagameProvider& provider = player->Provider();
    game.Server().As(provider.PlayerCache().PublicId(), [](server::RouteContext& context) {
        server::Earn(context, {"currency_scroll_hero_common", 6});
    });
    std::string rarities;
    for (int i = 0; i < 6; ++i) {
        // Empty again in each round, so that the wait below ends with this summon's answer and not
        // with the last one's.
        std::optional<metagame::SummonResult> result;
        provider.HeroClient().SimpleSummon("basic", 1,
                                           metagame::Unguarded([&](const auto& summoned) { result = summoned; }), {});
        ASSERT_TRUE(game.Until([&] { return result.has_value(); }));
        rarities += std::to_string(result->SummonedHeroInfos.at(0).Hero->Rarity());
    }
    EXPECT_EQ(rarities, "113113");
}

TEST(Summons, AClubsFirstIsNeverADouble) {
    // Two to choose from, and every club begins with one of them.
    auto heroes = nlohmann::json::parse(OnlyCommonHeroes());
    auto& pool = heroes["Summons"]["basic"]["Pool"];
    pool["Specific"] = {"hero_nat_archer", "hero_ice_frostnova"};
    pool["ValidRarities"] = pool["ValidFactions"] = nlohmann::json::array();
    const testing::GameContent content({{"hero", heroes.dump()}});
    testing::LocalGame game(server::ServerOptions{.ContentFolder = content.Folder()});
    // Each name has an account of its own. With even odds between the two heroes, luck alone would
    // bring the right one eight times in a row only once in 256 tries.
    for (int club = 0; club < 8; ++club) {
        const auto player = game.LogIn("club" + std::to_string(club));
        metagame::MetagameProvider& provider = player->Provider();
        game.Server().As(provider.PlayerCache().PublicId(), [](server::RouteContext& context) {
            server::Earn(context, {"currency_scroll_hero_common", 1});
        });
        std::optional<metagame::SummonResult> result;
        provider.HeroClient().SimpleSummon("basic", 1,
                                           metagame::Unguarded([&](const auto& summoned) { result = summoned; }), {});
        ASSERT_TRUE(game.Until([&] { return result.has_value(); }));
        EXPECT_EQ(result->SummonedHeroInfos.at(0).Hero->HeroKey(), "hero_ice_frostnova");
    }
}

}  // namespace
