#include <benchmark/benchmark.h>
#include <box2d/box2d.h>

#include <fstream>
#include <sstream>

#include "allocations.h"
#include "battle/components/components.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/data/hero_data.h"
#include "battle/simulation/data/simulation_data.h"
#include "battle/simulation/match/match.h"
#include "battle/simulation/match/match_json.h"
#include "battle/simulation/match/simulation_data_factory.h"

/// How fast battles run. Build with the release preset:
///     cmake --preset release && cmake --build --preset release --target battle_bench && build/release/bin/battle_bench
namespace {

using namespace battle;

Match ReadSample(const std::string& name) {
    std::ifstream file(std::string(HC_SOURCE_DIR) + "/content/matches/" + name + ".json");
    std::ostringstream text;
    text << file.rdbuf();
    return ParseMatch(text.str());
}

/// A battle that doesn't end: `enemies` that can't be killed walk at a barrier that can't fall, and 15 heroes shoot at
/// them with everything that the sample heroes have.
Match Siege(int enemies) {
    Match match = ReadSample("campaign");
    match.MatchDurationSeconds = 36000;
    match.HomeUnionBarrierHP = 500000000;
    match.IsBuffsInputEnabled = false;
    match.BuffInputsData.reset();
    const MatchDeck heroes = *match.HomeHeroes;
    for (int i = 0; i < 2; ++i) match.HomeHeroes->insert(match.HomeHeroes->end(), heroes.begin(), heroes.end());

    match.Enemies->resize(2);
    for (MatchEnemy& enemy : *match.Enemies) (*enemy.Stats)[2] = 100000000000;
    const MatchWave line = match.Waves->front();
    match.Waves->clear();
    for (int i = 0; i < 10; ++i) {
        MatchWave& wave = match.Waves->emplace_back(line);
        wave.Slot = i % 5;
        wave.EnemyId = (*match.Enemies)[i % 2].EnemyKey;
        wave.Quantity = enemies / 10;
        wave.SpawnDelay = 100;
    }
    return match;
}

/// Runs ticks of a battle that has been going on for a while.
void RunTicks(benchmark::State& state, const Match& match, int warmUpTicks) {
    const auto data = SimulationDataFactory::CreateSimulationData(match);
    for (const auto& hero : data->HeroesData) hero->Team = Team::Home;
    GameSimulation simulation(data, Components());
    for (int i = 0; i < warmUpTicks; ++i) simulation.Update();

    const int64_t allocationsBefore = AllocationsCount();
    int64_t events = 0;
    for (auto _ : state) {
        simulation.Update();
        events += static_cast<int64_t>(simulation.Events().Events().size());
    }
    if (!simulation.IsRunning()) state.SkipWithError("the battle has ended");
    const auto ticks = static_cast<double>(state.iterations());
    state.counters["enemies"] = simulation.EntityPool().EnemyCount();
    state.counters["events/tick"] = static_cast<double>(events) / ticks;
    state.counters["allocations/tick"] = static_cast<double>(AllocationsCount() - allocationsBefore) / ticks;
}

void QuietTick(benchmark::State& state) {
    Match match = Siege(10);
    match.HomeHeroes->resize(5);
    RunTicks(state, match, 500);
}
BENCHMARK(QuietTick)->Unit(benchmark::kMicrosecond);

void TickUnderFire(benchmark::State& state) {
    RunTicks(state, Siege(static_cast<int>(state.range(0))), 1000);
}
BENCHMARK(TickUnderFire)->Arg(60)->Arg(120)->Arg(250)->Arg(500)->Unit(benchmark::kMicrosecond);

void WholeBattle(benchmark::State& state) {
    const Match match = ReadSample("campaign");
    int64_t ticks = 0;
    for (auto _ : state) {
        GameSimulation simulation(SimulationDataFactory::CreateSimulationData(match), Components());
        while (simulation.IsRunning()) simulation.Update();
        ticks += simulation.Tick();
    }
    state.counters["battles/s"] =
        benchmark::Counter(static_cast<double>(state.iterations()), benchmark::Counter::kIsRate);
    state.counters["ticks/s"] = benchmark::Counter(static_cast<double>(ticks), benchmark::Counter::kIsRate);
}
BENCHMARK(WholeBattle)->Unit(benchmark::kMillisecond);

/// For comparison: one step of a general physics engine with as many circles on a field of the same size.
void PhysicsEngineStep(benchmark::State& state) {
    b2World world({0, -1});
    const auto addWall = [&world](b2Vec2 from, b2Vec2 to) {
        b2EdgeShape edge;
        edge.SetTwoSided(from, to);
        b2BodyDef definition;
        world.CreateBody(&definition)->CreateFixture(&edge, 0);
    };
    addWall({-2.5f, 0}, {2.5f, 0});
    addWall({-2.5f, 0}, {-2.5f, 100});
    addWall({2.5f, 0}, {2.5f, 100});
    b2CircleShape circle;
    circle.m_radius = 0.12f;
    for (int i = 0; i < 500; ++i) {
        b2BodyDef definition;
        definition.type = b2_dynamicBody;
        definition.allowSleep = false;
        definition.position = {-2.25f + 0.25f * static_cast<float>(i % 19), 0.5f + 0.25f * static_cast<float>(i / 19)};
        world.CreateBody(&definition)->CreateFixture(&circle, 1);
    }
    for (int i = 0; i < 200; ++i) world.Step(0.1f, 8, 3);
    for (auto _ : state) world.Step(0.1f, 8, 3);
}
BENCHMARK(PhysicsEngineStep)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
