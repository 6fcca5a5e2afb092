// The engine's share of a frame: layout, putting the canvases together, scrolling, loading views. Goals, on one core of
// an ordinary desktop: a screen of 400 widgets at rest below 0.2 ms and without an allocation, scrolling through 10,000
// cells below 1 ms, loading a screen of 400 widgets below 3 ms, from the start of the program to its first frame below
// 300 ms.

#include <benchmark/benchmark.h>

#include <cstdlib>
#include <new>

#include "engine/driver/host.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/list_view.h"

namespace {

std::size_t g_allocations = 0;

}  // namespace

void* operator new(std::size_t size) {
    ++g_allocations;
    if (void* memory = std::malloc(size ? size : 1)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}

namespace engine {
namespace {

struct Screen {
    Host host{{.headless = true, .graphics = false}};
    Assets assets{[] {
        auto roots = Assets::DefaultRoots();
        roots.emplace_back(HC_BENCH_FOLDER);
        return roots;
    }()};
    Node& Show(std::string_view view) {
        Node& node = host.Views().Create(view, host.Ui().Root());
        host.RunFrame();
        host.RunFrame();
        return node;
    }
};

void CountAllocations(benchmark::State& state, std::size_t before) {
    state.counters["allocations"] =
        benchmark::Counter(static_cast<double>(g_allocations - before), benchmark::Counter::kAvgIterations);
}

void ScreenAtRest(benchmark::State& state) {
    Screen screen;
    screen.Show("BenchScreen");
    const std::size_t before = g_allocations;
    for (auto _ : state) screen.host.RunFrame();
    CountAllocations(state, before);
}
BENCHMARK(ScreenAtRest)->Unit(benchmark::kMillisecond);

void ScrollGrid(benchmark::State& state) {
    Screen screen;
    auto& list = *screen.Show("BenchGrid").Get<ListView>();
    list.Show<Button>(
        10'000, [](Button& cell, int index) { cell.Owner().Child(2).Get<Label>()->SetText(std::to_string(index)); });
    const std::size_t before = g_allocations;
    float position = 0;
    for (auto _ : state) {
        position = position + 40 < list.Range() ? position + 40 : 0;
        list.SetPosition(position);
        screen.host.RunFrame();
    }
    CountAllocations(state, before);
}
BENCHMARK(ScrollGrid)->Unit(benchmark::kMillisecond);

void LoadView(benchmark::State& state) {
    Screen screen;
    screen.Show("BenchScreen").Destroy();
    screen.host.RunFrame();
    for (auto _ : state) {
        Node& view = screen.host.Views().Create("BenchScreen", screen.host.Ui().Root());
        state.PauseTiming();
        view.Destroy();
        screen.host.RunFrame();
        state.ResumeTiming();
    }
}
BENCHMARK(LoadView)->Unit(benchmark::kMillisecond);

void FirstFrame(benchmark::State& state) {
    const std::string game = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "game";
    for (auto _ : state) {
        if (std::system((game + " --gallery --headless --script /dev/null").c_str()) != 0)
            state.SkipWithError("the game failed");
    }
}
BENCHMARK(FirstFrame)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
}  // namespace engine

BENCHMARK_MAIN();
