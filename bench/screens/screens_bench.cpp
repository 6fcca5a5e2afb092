#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include <chrono>
#include <ctime>
#include <string>

#include "../measure.h"
#include "app/game.h"
#include "battle/presentation/match/match_controller.h"
#include "engine/driver/host.h"
#include "engine/render/renderer.h"
#include "tour/playtest/playtest.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/screens/battle/screen/gameplay_view_controller.h"
#include "ui/screens/social/chat/chat_scroll_view.h"

// Frames of the real game, for a club that is far along. The graphics card's part is left out, but for DrawnPicture; what
// it costs to open each screen is in ../openings, and memory in ../memory.
namespace {

struct Club : tour::Playtest {
    explicit Club(std::string_view setUp = "") : Playtest({.Account = "late"}) {
        Play(setUp);
        Game();
    }
    engine::Subscription compose = Host().Loop().On(engine::Phase::EndOfFrame).Subscribe(ComposePicture);
};

void HubAtRest(benchmark::State& state) {
    state.SetLabel("limit: 300 us");
    Club club;
    club.Play("advance 5");
    for (auto _ : state) club.Host().RunFrame();
}
BENCHMARK(HubAtRest)->Unit(benchmark::kMicrosecond)->Iterations(3600);

// At a flick's speed, up through the whole history.
void ScrollThousandMessages(benchmark::State& state) {
    state.SetLabel("limit: 1000 us");
    Club club("with-chat");
    club.Play("press TabBarButtonMainHub[4]; expect chat_empty");
    auto& view = *club.Host().Ui().Root().GetInChildren<ui::ChatScrollView>();
    std::vector<ui::ChatEntry> messages;
    for (int i = 0; i < 1000; ++i) {
        const std::int64_t time = 1'700'000'000 + i;
        const auto text = fmt::format("Message {}{}", i, i % 3 ? "" : ", which is long enough to need a second line");
        messages.push_back({std::make_shared<chat::ChatMessage>("g", "g:p", text, time),
                            {ui::ChatEntry::Type::UserMessage, "Zoë"},
                            time});
    }
    view.UpdateEntireContent(messages);
    engine::ListView& list = *view.chatMessageScroller;
    for (auto _ : state) {
        list.SetPosition(list.Position() - 100);
        club.Host().RunFrame();
    }
    state.counters["reached_message"] = list.LastVisible();
}
BENCHMARK(ScrollThousandMessages)->Unit(benchmark::kMicrosecond)->Iterations(1500);

// A game's first battle. Frames follow each other without a rest here, so of the curtain only its work is counted.
void PlayToFirstTick(benchmark::State& state) {
    state.SetLabel("limit: 150 ms");
    for (auto _ : state) {
        Club club;
        club.Play("press btn_begin; expect playButton");
        club.Player().SetPace({});
        const auto start = std::chrono::steady_clock::now();
        const double threadAtStart = ProcessorMilliseconds();
        const std::clock_t processAtStart = std::clock();
        club.Player().Press("playButton");
        const bool hasTicked = club.Player().Until([&] {
            const auto* top = club.Game().Screens().Presenter().Peek()->ViewController.Get();
            const auto* battle = dynamic_cast<const ui::GameplayViewController*>(top);
            return battle && battle->MatchController() && battle->MatchController()->Tick() > 0;
        });
        if (!hasTicked) return state.SkipWithError("the battle does not begin");
        state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
        state.counters["main_thread_ms"] = ProcessorMilliseconds() - threadAtStart;
        state.counters["all_threads_ms"] = 1e3 * static_cast<double>(std::clock() - processAtStart) / CLOCKS_PER_SEC;
    }
}
BENCHMARK(PlayToFirstTick)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);

// All that a picture takes of the processor where there is no graphics card, in the window of a small laptop.
void DrawnPicture(benchmark::State& state, const char* way) {
    tour::Playtest club({.Account = "late", .Screen = {310, 552}, .Pictures = true});
    club.Play(way);
    club.Host().Picture();
    engine::Renderer& renderer = engine::Renderer::Current();
    renderer.ResetCounters();
    for (auto _ : state) club.Host().Picture();
    state.counters["draw_calls"] = renderer.GetCounters().drawCalls / static_cast<double>(state.iterations());
}
constexpr const char* ToHub = "start; advance 5";
constexpr const char* ToSquad = "press TabBarButtonMainHub[3]; expect HeroesListView; advance 2";
constexpr const char* ToBattle = "press btn_begin; expect playButton; press playButton; advance 15";
BENCHMARK_CAPTURE(DrawnPicture, hub, ToHub)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->Iterations(200);
BENCHMARK_CAPTURE(DrawnPicture, squad, ToSquad)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->Iterations(200);
BENCHMARK_CAPTURE(DrawnPicture, battle, ToBattle)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->Iterations(200);

}  // namespace
