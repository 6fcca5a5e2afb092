/*
 * Times three operations of a logged-in player: levelling up a hero, refreshing the heroes' cache
 * and refreshing the gear's. Each benchmark sets up its own player before the timed loop: it logs
 * in once, rewrites the account's state on the local server and logs in again, so that the caches
 * start from the big inventory.
 */
#include <benchmark/benchmark.h>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "metagame/local_game.h"
#include "protocol/authenticate_payload.pb.h"

// A player with 300 heroes, who wear four pieces of gear each, and 1,000 further pieces.
namespace {

struct Club {
    Club() {
        // This log-in serves to get the account's id; the player it returns is dropped at once.
        const std::string playerId = game.LogIn()->Provider().PlayerCache().PublicId();
        game.Server().As(playerId, [](server::RouteContext& context) {
            protos::AuthenticatePayload& state = context.State();
            state.clear_heroes();
            const char* keys[] = {"hero_fir_draco", "hero_nat_fairy", "hero_ice_frostbrow", "hero_nat_missile"};
            const char* types[] = {"chaos", "balance", "order", "order"};
            const char* slots[] = {"hand", "head", "body", "foot"};
            for (int i = 0; i < 300; ++i) {
                protos::DataInventoryHero& hero = *state.add_heroes();
                // The offset keeps the last group at twelve digits: hero 7 ends in 100000000007.
                hero.set_id("00000000-0000-0000-0000-" + std::to_string(100000000000 + i));
                hero.set_iteminfoid(keys[i % 4]);
                hero.set_tier(protos::E);
                hero.set_baselevel(1 + i % 100);
                for (const char* slot : slots) {
                    protos::DataGear& gear = *state.add_datagears();
                    gear.set_id(hero.id() + slot);
                    // Indexed by i % 4 like the hero's key, so heroes with the same key wear the
                    // same type.
                    gear.set_iteminfoid(std::string("gear_") + types[i % 4] + "_" + slot + "_5");
                    gear.set_heroid(hero.id());
                }
            }
            // These get no heroid, so nobody wears them; the 0001 group keeps their ids apart from
            // those of the heroes.
            for (int i = 0; i < 1000; ++i) {
                protos::DataGear& gear = *state.add_datagears();
                gear.set_id("00000000-0000-0000-0001-" + std::to_string(100000000000 + i));
                gear.set_iteminfoid("gear_balance_hand_" + std::to_string(1 + i % 9));
            }
        });
        player = game.LogIn();
    }
    // Declared before the player, so that it is destroyed after it.
    testing::LocalGame game;
    std::unique_ptr<metagame::HeadlessPlayer> player;
};

// From the call to all caches changed and their observers told.
void LevelUp(benchmark::State& state) {
    Club club;
    auto& provider = club.player->Provider();
    const std::string hero = provider.HeroCache().GetAllHeroes().back()->Id();
    std::int32_t level = 1;
    for (auto _ : state) {
        provider.HeroClient().LevelUp(hero, level, level + 1);
        // Runs from 1 to 100 and starts again at 1, however many iterations there are.
        level = level % 100 + 1;
    }
}
BENCHMARK(LevelUp)->Unit(benchmark::kMicrosecond);

void RefreshHeroes(benchmark::State& state) {
    Club club;
    for (auto _ : state) club.player->Provider().HeroCache().OptUpdateResonatedLevel();
}
BENCHMARK(RefreshHeroes)->Unit(benchmark::kMicrosecond);

void RefreshGear(benchmark::State& state) {
    Club club;
    for (auto _ : state) club.player->Provider().GearCache().ForceRefreshGearsCache();
}
BENCHMARK(RefreshGear)->Unit(benchmark::kMicrosecond);

}  // namespace
