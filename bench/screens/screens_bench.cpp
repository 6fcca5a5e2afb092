#include <benchmark/benchmark.h>
#include <malloc.h>

#include <cstdlib>
#include <ctime>
#include <exception>
#include <string>

#include "../battle/allocations.h"
#include "app/game.h"
#include "engine/driver/host.h"
#include "tour/playtest/playtest.h"
#include "ui/components/frames/frame.h"
#include "ui/framework/factory/view_controller_factory.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/view_controller.h"

// What screens cost in the real game, for a club that is far along. Nothing is drawn.
namespace {

using Row = ui::ViewControllerFactory::Row;

double ProcessorMilliseconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

// Of the whole process, the server's share included.
double KilobytesInUse() {
    const struct mallinfo2 heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / 1024;
}

class Visitor {
public:
    Visitor() { test.Start(); }

    // From the call to the factory until the screen has had its first frame.
    void Open(const Row& row) {
        ui::VCPresenter& stack = test.Game().Screens().Presenter();
        const auto making = row.Create(stack.Peek()->ViewController->Factory()).Untyped();
        test.Player().Until([&] { return making.IsDone(); });
        const ui::ScreenPtr<> screen = making.Result();
        const auto* frame = screen->GetView().Owner().GetInChildren<ui::Frame>(true);
        (frame && frame->shade ? stack.PushPopup(screen) : stack.PushFullScreen(screen)).Forget();
        test.Host().RunFrame();
    }

    void GoHome() {
        test.Player().Advance(0.4);
        test.Game().Screens().Presenter().ShowRoot();
        test.Player().Advance(0.4);
    }

    // Frames that ask the heap for memory, of 100 in which nothing happens. Telemetry and each clock on the screen
    // do so once a second at most.
    int AllocatingFrames() {
        test.Player().Advance(3);
        int frames = 0;
        for (int i = 0; i < 100; ++i) {
            const std::int64_t before = AllocationsCount();
            test.Host().RunFrame();
            frames += AllocationsCount() > before;
        }
        return frames;
    }

    tour::Playtest test{{.Account = "late"}};
};

// The time has to stay below 8 ms. The first opening also reads the screen's files.
void OpenScreen(benchmark::State& state, Row row) {
    try {
        Visitor visitor;
        const double start = ProcessorMilliseconds();
        visitor.Open(row);
        state.counters["first_ms"] = ProcessorMilliseconds() - start;
        state.counters["allocating_frames"] = visitor.AllocatingFrames();
        for (auto _ : state) {
            state.PauseTiming();
            visitor.GoHome();
            state.ResumeTiming();
            visitor.Open(row);
        }
    } catch (const std::exception& error) {
        state.SkipWithError(error.what());
    }
}

// The rounds before the first reading let every pool and cache reach its size.
template <class Round>
void MeasureGrowth(benchmark::State& state, int warmUp, Round round) {
    for (int i = 0; i < warmUp; ++i) round();
    const double before = KilobytesInUse();
    for (auto _ : state) round();
    state.counters["grown_kB"] = KilobytesInUse() - before;
}

void MemoryAfterOpenings(benchmark::State& state, Row row) {
    Visitor visitor;
    MeasureGrowth(state, 40, [&] {
        visitor.Open(row);
        visitor.GoHome();
    });
}

void MemoryAfterRestarts(benchmark::State& state) {
    Visitor visitor;
    MeasureGrowth(state, 5, [&] {
        visitor.test.Play("open InventoryView");
        visitor.test.Game().Restart();
        visitor.test.Play("advance 1; wait-for WalletView; advance 2");
    });
}
BENCHMARK(MemoryAfterRestarts)->Unit(benchmark::kMillisecond)->Iterations(20);

}  // namespace

int main(int argc, char** argv) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    setenv("ALSOFT_DRIVERS", "null", 0);
    for (const Row& row : ui::ViewControllerFactory::Rows()) {
        if (!row.Create) continue;
        const std::string name(row.Method.substr(std::string_view("Create").size()));
        benchmark::RegisterBenchmark(("Open/" + name).c_str(), OpenScreen, row)
            ->Unit(benchmark::kMillisecond)
            ->Iterations(5);
        if (row.Key != "InventoryView" && row.Key != "GenericPopupView") continue;
        benchmark::RegisterBenchmark(("MemoryAfterOpenings/" + name).c_str(), MemoryAfterOpenings, row)
            ->Unit(benchmark::kMillisecond)
            ->Iterations(200);
    }
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
