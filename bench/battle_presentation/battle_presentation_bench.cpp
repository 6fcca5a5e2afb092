// What a frame of a crowded battle costs: 200 enemies, 15 heroes, about 100 shots, with all their bars, numbers and
// effects. The graphics card's part is left out.
//
//     battle_presentation_bench            time and allocations of a frame
//     battle_presentation_bench --draws    how many draw calls it takes

#include <benchmark/benchmark.h>

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <fstream>
#include <numeric>
#include <sstream>

#include "../battle/allocations.h"
#include "app/battle/single_battle.h"
#include "battle/presentation/match/match_controller.h"
#include "battle/presentation/match/time_manager.h"
#include "battle/simulation/match/match.h"
#include "battle/simulation/match/match_json.h"
#include "engine/driver/host.h"
#include "engine/render/renderer.h"
#include "engine/world/world.h"
#include "engine/world/world_camera.h"
#include "ui/screens/battle/screen/gameplay_view_controller.h"

namespace {

// Builds the match by rewriting the campaign sample's heroes, enemies and waves in memory. Each
// call parses the file anew, so a caller may change the result, as LoadToFirstTick does.
std::shared_ptr<battle::Match> Crowd() {
    std::ifstream file(HC_SOURCE_DIR "/content/matches/campaign.json");
    std::ostringstream text;
    text << file.rdbuf();
    auto match = std::make_shared<battle::Match>(battle::ParseMatch(text.str()));
    auto& heroes = *match->HomeHeroes;
    for (auto& hero : heroes) {
        battle::HeroAttackBlockModel volley = (*heroes[0]->AttackChain)[0];
        volley.Multicast = 9;
        volley.DisplacementType = "Angle10";
        volley.ProjectileSpeed = 0.2f;
        volley.Penetration = -1;
        volley.Duration = 9.0f;
        volley.EndTrigger = "OnHitWall";
        volley.FeedbackKey = (*hero->AttackChain)[0].FeedbackKey;
        // The first hero stays as it was, because every later round of the loop copies its volley
        // from that hero's first attack.
        if (&hero == &heroes[0]) continue;
        hero->AttackChain = {volley};
        hero->AutoAttackChain = hero->UltimateChain = {0};
        hero->Skills->clear();
        (*hero->Stats)[1] = 1;
        (*hero->Stats)[2] = 1200;
    }
    // A copy, since a vector can't insert a range of itself. Five heroes and two more rounds of
    // five make 15.
    const auto five = heroes;
    for (int i = 0; i < 2; ++i) heroes.insert(heroes.end(), five.begin(), five.end());
    for (auto& enemy : *match->Enemies) {
        enemy.IsBoss = false;
        (*enemy.Stats)[0] = 25;
        (*enemy.Stats)[2] = 10'000'000'000'000;
        (*enemy.Stats)[3] = 0;
        (*enemy.Stats)[5] = 12;
    }
    const battle::MatchWave first = (*match->Waves)[0];
    match->Waves->clear();
    // 5 slots times 4 kinds times 10 enemies make 200, in 20 waves.
    for (int slot = 0; slot < 5; ++slot) {
        for (const char* kind : {"slime", "wolf", "shaman", "golem"}) {
            battle::MatchWave wave = first;
            wave.Slot = slot;
            wave.InitialDelay = 100;
            wave.SpawnDelay = 200;
            wave.Quantity = 10;
            wave.EnemyId = kind;
            match->Waves->push_back(wave);
        }
    }
    // Longer than CrowdedFrame needs: 900 frames of warming up and 1200 measured ones at 1/60 s
    // are 35 s.
    match->MatchDurationSeconds = 600;
    match->IsBuffsInputEnabled = false;  // nobody is there to choose
    return match;
}

// A battle under way. The constructor returns only after 900 frames, or 15 s of frame time, in
// which the field fills; single points to what ShowBattle made and isn't freed here.
struct Stage {
    explicit Stage(bool graphics) : host({.screen = {108, 192}, .headless = true, .graphics = graphics}) {
        single = &app::ShowBattle(host, Crowd());
        for (int i = 0; i < 900; ++i) host.RunFrame(1.0 / 60);
    }
    battle::MatchController& Match() const { return *single->Screen()->MatchController(); }
    void Frame() {
        host.RunFrame(1.0 / 60);
        // Collects what each camera would draw, so that this work is in the measured time even
        // when the host has no graphics.
        for (engine::WorldCamera* camera : engine::World::Cameras()) engine::World::Collect(*camera);
    }
    engine::Host host;
    app::SingleBattle* single;
};

void CrowdedFrame(benchmark::State& state) {
    state.SetLabel("limit: 1500 us");
    Stage stage(false);
    std::vector<std::int64_t> allocations;
    for (auto _ : state) {
        const std::int64_t before = AllocationsCount();
        const int tick = stage.Match().Tick();
        stage.Frame();
        // A frame in which the simulation moved on is still timed, but its allocations stay out of
        // the list.
        if (tick != stage.Match().Tick()) continue;
        // The difference is worked out before the list grows, and the next frame takes a new
        // reading, so the list's own growth isn't counted.
        allocations.push_back(AllocationsCount() - before);
    }
    state.counters["enemies"] = static_cast<double>(stage.Match().EnemiesVisual().size());
    state.counters["shots"] = static_cast<double>(stage.Match().ProjectileVisual().size());
    // Of frames between two ticks. Little is left: what begins to be drawn or has a new text asks for some.
    std::sort(allocations.begin(), allocations.end());
    state.counters["allocationsMedian"] = static_cast<double>(allocations[allocations.size() / 2]);
    state.counters["allocationsMean"] =
        static_cast<double>(std::accumulate(allocations.begin(), allocations.end(), std::int64_t{0})) /
        static_cast<double>(allocations.size());
}
BENCHMARK(CrowdedFrame)->Unit(benchmark::kMicrosecond)->Iterations(1200);

// From the match's description to its first tick, with no curtain to wait for.
void LoadToFirstTick(benchmark::State& state) {
    state.SetLabel("limit: 150 ms");
    engine::Host host({.screen = {108, 192}, .headless = true, .graphics = false});
    const auto match = Crowd();
    match->HomeHeroes->resize(5);
    app::SingleBattle& single = app::ShowBattle(host, match);
    // Screen() can be null while the battle loads, so it is tested before its controller is asked
    // for the tick.
    const auto runToFirstTick = [&] {
        while (!single.Screen() || single.Screen()->MatchController()->Tick() < 1) host.RunFrame(1.0 / 60);
    };
    runToFirstTick();
    for (auto _ : state) {
        // Play isn't waited for; the frames run below carry it on. The old battle has to be gone
        // when Play returns, or its tick of 1 or more would end the loop at once.
        single.Play(match).Forget();
        runToFirstTick();
    }
}
BENCHMARK(LoadToFirstTick)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(10);

void CountDraws() {
    Stage stage(true);
    engine::Renderer& renderer = engine::Renderer::Current();
    renderer.ResetCounters();
    stage.host.RunFrame(1.0 / 60);
    const int all = renderer.GetCounters().drawCalls;
    renderer.ResetCounters();
    // Draws the world alone after a reset, so that the rest of the whole frame's count is the
    // interface: 120 in all and 80 here would leave 40.
    engine::World::Draw();
    const int field = renderer.GetCounters().drawCalls;
    std::printf("%d draw calls: %d for the field, %d for the interface\n", all, field, all - field);
}

}  // namespace

int main(int argc, char** argv) {
    // Looked for only as the first argument, and before the benchmark library reads them.
    if (argc > 1 && std::strcmp(argv[1], "--draws") == 0) {
        CountDraws();
        return 0;
    }
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
