/*
 * Times a RewardApplier as it applies one list of a hundred currency rewards to a player logged in
 * to a local game.
 */
#include <benchmark/benchmark.h>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/currencies/metagame_currencies_config.h"
#include "metagame/economy/rewards/reward_applier.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/local_game.h"

namespace {

// A hundred records of currency, as a long absence brings them.
void ApplyRewards(benchmark::State& state) {
    testing::LocalGame game;
    const auto player = game.LogIn();
    const auto& currencies = player->Provider().ConfigCache().CurrenciesConfig().Currencies;
    std::vector<metagame::Reward> rewards;
    // The types go round, so with 7 of them reward 7 has the type of reward 0. The config must
    // hold at least one currency.
    for (std::size_t i = 0; i < 100; ++i) rewards.emplace_back("currency", currencies[i % currencies.size()].Type, 1);
    metagame::RewardApplier applier(player->Provider());
    // DoNotOptimize keeps the compiler from dropping a call whose result nobody reads.
    for (auto _ : state) benchmark::DoNotOptimize(applier.ApplyRewards(rewards, "Bench", true));
}
BENCHMARK(ApplyRewards)->Unit(benchmark::kMicrosecond);

}  // namespace
