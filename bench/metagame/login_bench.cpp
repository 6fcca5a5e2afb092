#include <benchmark/benchmark.h>

#include "foundation/config/configuration_store.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/local_game.h"
#include "protocol/authenticate_payload.pb.h"

// Log-ins of a player who has come far: 300 heroes, 1,000 pieces of gear.
namespace {

protos::AuthenticatePayload MakeRich(const protos::AuthenticatePayload& fresh) {
    protos::AuthenticatePayload rich = fresh;
    for (int i = 0; i < 300; ++i) {
        protos::DataInventoryHero& hero = *rich.add_heroes();
        hero.set_id("00000000-0000-0000-0000-" + std::to_string(100000000000 + i));
        hero.set_iteminfoid("hero_fir_draco");
        hero.set_tier(protos::E);
        hero.set_baselevel(1 + i % 100);
    }
    for (int i = 0; i < 1000; ++i) {
        protos::DataGear& gear = *rich.add_datagears();
        gear.set_id("00000000-0000-0000-0001-" + std::to_string(100000000000 + i));
        gear.set_iteminfoid("gear_balance_hand_" + std::to_string(1 + i % 9));
        if (i < 800) gear.set_heroid(rich.heroes(i / 4).id());
    }
    return rich;
}

struct Rich {
    Rich() {
        const auto player = game.LogIn();
        game.Server().As(player->Provider().PlayerCache().PublicId(), [this](server::RouteContext& context) {
            payload = context.State() = MakeRich(context.State());
        });
    }
    testing::LocalGame game;
    protos::AuthenticatePayload payload;
};

// Everything from the connection to full caches, with configurations that have not changed.
void LogInAgain(benchmark::State& state) {
    state.SetLabel("limit: 50 ms");
    Rich rich;
    for (auto _ : state) rich.game.LogIn();
}
BENCHMARK(LogInAgain)->Unit(benchmark::kMillisecond);

// A new player on a new device: the account is made, and all configurations are fetched and stored.
void LogInFirst(benchmark::State& state) {
    state.SetLabel("limit: 300 ms");
    testing::LocalGame game;
    int players = 0;
    for (auto _ : state) game.LogIn("player" + std::to_string(++players));
}
BENCHMARK(LogInFirst)->Unit(benchmark::kMillisecond)->Iterations(20);

// The part that holds up the main thread: reading all configurations and filling every cache.
void FillCaches(benchmark::State& state) {
    Rich rich;
    const auto player = rich.game.LogIn();
    const foundation::AccountRecord account{player->Provider().PlayerCache().PublicId(), ""};
    for (auto _ : state) player->Provider().UpdateCaches({rich.payload, account});
}
BENCHMARK(FillCaches)->Unit(benchmark::kMillisecond);

}  // namespace
