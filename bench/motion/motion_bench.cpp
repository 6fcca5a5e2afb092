// What a crowded battlefield and a busy screen cost per frame, without the graphics card's part.

#include <benchmark/benchmark.h>

#include "engine/assets/assets.h"
#include "engine/core/frame_loop.h"
#include "engine/motion/node_tweens.h"
#include "engine/motion/particles.h"
#include "engine/motion/world_figure.h"
#include "engine/render/camera.h"
#include "engine/render/draw_list.h"
#include "engine/scene/scene.h"

namespace {

using namespace engine;

// The loop takes the clock's address, so the clock is declared first and outlives it.
struct Stage {
    HandClock clock;
    FrameLoop loop{&clock};
    Assets assets;
    Scene scene;

    void Frame() {
        // Time moves by hand, a sixtieth of a second per frame, so a slow machine animates the
        // same steps as a fast one.
        clock.Advance(1.0 / 60);
        loop.RunFrame();
    }
};

void WalkingEnemies(benchmark::State& state) {
    Stage stage;
    constexpr const char* Kinds[] = {"rat", "slime_fire", "skeleton_ice", "golem", "snake_dark"};
    std::vector<WorldFigure*> figures;
    for (int i = 0; i < state.range(0); ++i) {
        auto& figure = stage.scene.AddNode().Add<WorldFigure>();
        figure.SetKey(Kinds[i % 5]);
        // Kinds repeat after 5 figures and starting points after 17, so a pair of both comes back
        // only after 85. Figure 18 starts at 1/17.
        figure.Player().Play("walk", 0, static_cast<float>(i % 17) / 17);
        figures.push_back(&figure);
    }
    DrawList list;
    const Camera camera;
    for (auto _ : state) {
        stage.Frame();
        // Without this the list would keep the earlier frames' entries and grow with each
        // iteration.
        list.Clear();
        for (WorldFigure* figure : figures) figure->Draw(list, camera);
    }
}
BENCHMARK(WalkingEnemies)->Arg(300)->Unit(benchmark::kMicrosecond);

void Tweens(benchmark::State& state) {
    Stage stage;
    for (int i = 0; i < state.range(0); ++i) {
        // Endless loops keep all tweens running; a single pass of one second would be over after
        // 60 frames.
        MoveTo(stage.scene.AddNode(), {10, 5, 0}, 1).Ease(Ease::OutBack).Loops(Forever, LoopKind::Yoyo);
    }
    for (auto _ : state) stage.Frame();
}
BENCHMARK(Tweens)->Arg(1000)->Unit(benchmark::kMicrosecond);

void BurningFires(benchmark::State& state) {
    Stage stage;
    std::vector<WorldParticles*> fires;
    for (int i = 0; i < state.range(0); ++i) {
        auto& fire = stage.scene.AddNode().Add<WorldParticles>();
        fire.SetEffectKey("fire");
        fire.Play();
        fires.push_back(&fire);
    }
    // Two seconds of the stage's time, 120 frames of 1/60, pass unmeasured so that the fires are
    // already burning when the count begins.
    for (int i = 0; i < 120; ++i) stage.Frame();
    DrawList list;
    const Camera camera;
    for (auto _ : state) {
        stage.Frame();
        list.Clear();
        for (WorldParticles* fire : fires) fire->Draw(list, camera);
    }
}
BENCHMARK(BurningFires)->Arg(50)->Unit(benchmark::kMicrosecond);

}  // namespace

// Defines main, which runs the benchmarks registered above.
BENCHMARK_MAIN();
