#include <benchmark/benchmark.h>
#include <box2d/box2d.h>

#include <fstream>
#include <memory>
#include <sstream>

#include "allocations.h"
#include "battle/components/enemies/enemy_component.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/data/enemy_data.h"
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

/// A battle that doesn't end: the barrier can't fall, the enemies can't be killed, and 15 heroes shoot at them with
/// everything that the sample heroes have.
class Siege {
public:
    Siege() {
        Match match = ReadSample("campaign");
        match.MatchDurationSeconds = 36000;
        match.HomeUnionBarrierHP = 500000000;
        match.IsBuffsInputEnabled = false;
        match.BuffInputsData.reset();
        match.Waves->resize(1);
        const MatchDeck heroes = *match.HomeHeroes;
        for (int i = 0; i < 2; ++i) match.HomeHeroes->insert(match.HomeHeroes->end(), heroes.begin(), heroes.end());
        for (MatchEnemy& enemy : *match.Enemies) (*enemy.Stats)[2] = 100000000000;
        data_ = SimulationDataFactory::CreateSimulationData(match);
        for (const auto& hero : data_->HeroesData) hero->Team = Team::Home;
        simulation_ = std::make_unique<GameSimulation>(data_);
    }

    /// Places enemies in rows over the whole field, on their way to the barrier.
    void AddEnemies(int count, Fix64 radius, Fix64 speed) {
        constexpr int InRow = 12;
        const int rows = (count + InRow - 1) / InRow;
        for (int i = 0; i < count; ++i) {
            const auto enemy = data_->EnemiesData[static_cast<std::size_t>(i % 2)]->Clone();
            enemy->Radius = radius;
            enemy->Stats.Speed = Fix64Modifiable(speed);
            const Fix64 x = Fix64(i % InRow * 2 - InRow + 1) * Fix64(2) / InRow;
            const Fix64 y = Fix64(3) + Fix64(9) * (i / InRow) / rows;
            simulation_->EntityPool().SpawnEnemy({x, y}, enemy);
        }
    }

    /// Measures ticks after the battle has gone on for a while.
    void Measure(benchmark::State& state) {
        for (int i = 0; i < 500; ++i) simulation_->Update();
        const int64_t allocationsBefore = AllocationsCount();
        int64_t events = 0;
        for (auto _ : state) {
            simulation_->Update();
            events += static_cast<int64_t>(simulation_->Events().Events().size());
        }
        if (!simulation_->IsRunning()) state.SkipWithError("the battle has ended");
        const auto ticks = static_cast<double>(state.iterations());
        state.counters["enemies"] = simulation_->EntityPool().EnemyCount();
        state.counters["events/tick"] = static_cast<double>(events) / ticks;
        state.counters["allocations/tick"] = static_cast<double>(AllocationsCount() - allocationsBefore) / ticks;
    }

private:
    std::shared_ptr<SimulationData> data_;
    std::unique_ptr<GameSimulation> simulation_;
};

/// The enemies are so small that 500 fit on the field side by side.
void TickUnderFire(benchmark::State& state) {
    Siege siege;
    siege.AddEnemies(static_cast<int>(state.range(0)), Fix64(1) / 5, Fix64(1) / 1000);
    siege.Measure(state);
}
BENCHMARK(TickUnderFire)->Arg(0)->Arg(60)->Arg(125)->Arg(250)->Arg(500)->Unit(benchmark::kMicrosecond);

/// The worst case: all of them have arrived and stand in one another at the barrier.
void TickInACrush(benchmark::State& state) {
    Siege siege;
    siege.AddEnemies(500, Fix64(1) / 5, 1);
    siege.Measure(state);
}
BENCHMARK(TickInACrush)->Unit(benchmark::kMicrosecond);

void WholeBattle(benchmark::State& state) {
    const Match match = ReadSample("campaign");
    int64_t ticks = 0;
    for (auto _ : state) {
        GameSimulation simulation(SimulationDataFactory::CreateSimulationData(match));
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
