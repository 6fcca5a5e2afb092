#include <gtest/gtest.h>

#include <fstream>
#include <functional>
#include <sstream>

#include "battle/components/components.h"
#include "battle/presentation/camera/camera_manager.h"
#include "battle/presentation/feedback/vq_feedback_controller.h"
#include "battle/presentation/match/match_controller.h"
#include "battle/presentation/match/time_manager.h"
#include "battle/presentation/visuals/visual_model.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/data/simulation_data.h"
#include "battle/simulation/events/event_json.h"
#include "battle/simulation/match/match.h"
#include "battle/simulation/match/match_json.h"
#include "battle/simulation/match/match_record.h"
#include "battle/simulation/match/simulation_data_factory.h"
#include "engine/core/faults.h"
#include "engine/driver/host.h"

namespace battle {
namespace {

Match ReadMatch(const char* name) {
    std::ifstream file(std::string(HC_SOURCE_DIR "/content/matches/") + name + ".json");
    std::ostringstream text;
    text << file.rdbuf();
    return ParseMatch(text.str());
}

using Log = std::vector<std::string>;
void Append(Log& log, const GameSimulation& simulation) {
    for (const EventWrapper& event : simulation.Context().EventsPool().Events()) log.push_back(ToJson(event));
}

// A battle on a screen that nobody watches.
class Screen {
public:
    Screen() {
        TimeManager::Setup(TimeManager::State::Metagame, TimeManager::DefaultConfig());
        host.RunFrame();
        nodes = CountNodes(host.Scene().Root());
        match = &host.Scene().AddNode("Match").Add<MatchController>();
        match->SetEnabled(false);
    }

    void Load(const Match& what) {
        load = match->LoadMatch(SimulationDataFactory::CreateSimulationData(what), what.SceneId.value_or(""), 56);
    }
    void Start(const Match& what) {
        Load(what);
        for (int i = 0; i < 2000 && !load.IsDone(); ++i) host.RunFrame(0.001), engine::WaitForWorkers(5);
        load.Result();
        TimeManager::SetState(TimeManager::State::Gameplay);
        match->StartMatch();
    }
    static int CountNodes(const engine::Node& node) {
        int count = 1;
        for (std::size_t i = 0; i < node.ChildCount(); ++i) count += CountNodes(node.Child(i));
        return count;
    }

    engine::Host host{{.headless = true, .graphics = false}};
    engine::Ref<MatchController> match;
    engine::Task<> load;
    int nodes = 0;
};

// What the picture does never reaches the rules: neither the pace of its frames, nor pauses, nor the game's speed.
TEST(MatchOnScreen, GoesAsItGoesWithoutAScreen) {
    for (const char* name : {"campaign", "pvp", "shooter"}) {
        SCOPED_TRACE(name);
        const Match match = ReadMatch(name);
        Screen screen;
        screen.Start(match);
        Log shown;
        int tick = 0;
        const auto steps = screen.host.Loop().On(engine::Phase::FixedStep).Subscribe([&] {
            if (screen.match->Tick() == tick) return;
            tick = screen.match->Tick();
            Append(shown, screen.match->Simulation());
        });
        int ended = 0;
        screen.match->Callbacks.MatchEnded = [&](auto&&...) { ++ended; };
        for (int frame = 0; frame < 20000 && ended == 0; ++frame) {
            if (frame % 97 == 0) TimeManager::SetTimescaleByLabel(frame % 2 ? "1x" : "4x");
            if (frame % 211 == 100) screen.match->PauseMatch(), TimeManager::Pause();
            if (frame % 211 == 110) screen.match->ResumeMatch(), TimeManager::Resume();
            if (frame % 60 == 50 && !screen.match->HeroesVisual().empty())
                screen.match->InputUltimate(screen.match->HeroesVisual().begin()->first);
            screen.host.RunFrame(0.01 + 0.013 * (frame % 7));
        }
        ASSERT_EQ(ended, 1);

        Match recorded = match;
        RecordInputs(screen.match->Simulation(), recorded);
        GameSimulation alone(SimulationDataFactory::CreateSimulationData(ParseMatch(ToJson(recorded))), Components());
        Log expected;
        while (alone.IsRunning() && alone.Tick() < tick) {
            alone.Update();
            Append(expected, alone);
        }
        ASSERT_EQ(shown.size(), expected.size());
        EXPECT_EQ(shown, expected);
    }
}

// A player can leave whenever he likes, also while the battle still loads or an ultimate holds the time.
TEST(MatchOnScreen, LeavingGivesEverythingBack) {
    std::string fault;
    engine::SetFaultHandler([&](const std::exception_ptr& error, const char*) { fault = engine::FaultText(error); });
    const Match match = ReadMatch("campaign");
    for (const int frames : {0, 1, 2, 3, 5, 60, 130, 400}) {
        SCOPED_TRACE(frames);
        Screen screen;
        screen.Load(match);
        for (int frame = 0; frame < frames; ++frame) {
            if (frame == 20) {
                ASSERT_TRUE(screen.load.Succeeded());
                screen.match->StartMatch();
            }
            if (frame == 125) screen.match->InputUltimate(screen.match->HeroesVisual().begin()->first);
            screen.host.RunFrame(0.08);
            engine::WaitForWorkers(5);
        }
        engine::Task<> released = screen.match->ReleaseMatch();
        for (int frame = 0; frame < 5; ++frame) screen.host.RunFrame(0.08);
        EXPECT_TRUE(released.Succeeded());
        EXPECT_TRUE(screen.load.IsDone());
        screen.match->Owner().Destroy();
        for (int frame = 0; frame < 5; ++frame) screen.host.RunFrame(0.5);
        EXPECT_EQ(VisualModels::Count(), 0);
        EXPECT_EQ(Screen::CountNodes(screen.host.Scene().Root()), screen.nodes);
        EXPECT_EQ(screen.host.Loop().TimeScale(), 1);
        EXPECT_EQ(fault, "");
    }
    engine::SetFaultHandler({});
}

// The same, but nobody releases: another battle takes the place of the first, and then the node just goes.
TEST(MatchOnScreen, EndsWithItsNode) {
    Screen screen;
    screen.Start(ReadMatch("campaign"));
    for (int frame = 0; frame < 120; ++frame) screen.host.RunFrame(0.08);
    screen.Start(ReadMatch("guild_boss"));
    for (int frame = 0; frame < 120; ++frame) screen.host.RunFrame(0.08);
    screen.match->Owner().Destroy();
    for (int frame = 0; frame < 5; ++frame) screen.host.RunFrame(0.5);
    EXPECT_EQ(VisualModels::Count(), 0);
    EXPECT_EQ(Screen::CountNodes(screen.host.Scene().Root()), screen.nodes);
}

TEST(MatchOnScreen, UltimatesFreezeTheGameForTheirSequence) {
    Screen screen;
    screen.Start(ReadMatch("campaign"));
    TimeManager::SetTimescaleByLabel("2x");
    std::vector<std::pair<bool, double>> states;
    screen.match->Callbacks.UltimateSequenceState = [&](bool active, auto&&...) {
        states.emplace_back(active, screen.host.Loop().RealTime());
    };
    const std::int16_t hero = screen.match->HeroesVisual().begin()->first;
    int tickWhileFrozen = -1;
    for (int frame = 0; frame < 3000 && states.size() < 2; ++frame) {
        screen.match->InputUltimate(hero);
        screen.host.RunFrame(0.01);
        if (states.size() == 1) {
            EXPECT_EQ(screen.host.Loop().TimeScale(), 0);
            if (tickWhileFrozen < 0) tickWhileFrozen = screen.match->Tick();
            EXPECT_EQ(screen.match->Tick(), tickWhileFrozen);
        }
    }
    ASSERT_EQ(states.size(), 2u);
    EXPECT_NEAR(states[1].second - states[0].second, 0.6, 0.03);
    EXPECT_EQ(screen.host.Loop().TimeScale(), 2);
}

}  // namespace
}  // namespace battle
