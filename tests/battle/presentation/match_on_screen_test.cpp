/*
 * Whole battles run here on a headless host, frame by frame, to check that what is shown agrees
 * with the simulation behind it and that nothing stays behind afterwards. Screen holds the host,
 * the match controller and the loading task; a test loads a match through it, starts it once the
 * load is done, and then moves time on with RunFrame. What happens comes back through the
 * controller's Callbacks, which the tests fill with lambdas over their own locals. The game's
 * speed belongs to the static TimeManager, so every new Screen sets that up again. Randomised
 * tests draw their choices from Dice, so that a failing seed can be named and run again.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <cstdlib>
#include <fstream>
#include <functional>
#include <random>
#include <sstream>

#include "battle/presentation/camera/camera_manager.h"
#include "battle/presentation/feedback/vq_feedback_controller.h"
#include "battle/presentation/match/match_controller.h"
#include "battle/presentation/match/time_manager.h"
#include "battle/presentation/tags/unit_tags.h"
#include "battle/presentation/vfx/vfx_player.h"
#include "battle/presentation/visuals/visual_model.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/data/simulation_data.h"
#include "battle/simulation/events/enemy_events.h"
#include "battle/simulation/events/event_json.h"
#include "battle/simulation/match/match.h"
#include "battle/simulation/match/match_json.h"
#include "battle/simulation/match/match_record.h"
#include "battle/simulation/match/simulation_data_factory.h"
#include "battle/test_match.h"
#include "engine/core/faults.h"
#include "engine/driver/host.h"
#include "engine/motion/particles.h"

namespace battle {
namespace {

// The stream is not checked: a name without a file gives ParseMatch an empty text, and it is up to
// the parser what becomes of it.
Match ReadMatch(const char* name) {
    std::ifstream file(std::string(HC_SOURCE_DIR "/content/matches/") + name + ".json");
    std::ostringstream text;
    text << file.rdbuf();
    return ParseMatch(text.str());
}

/// Chances that a seed decides. HC_SEEDS=200 tries more of them than everyday runs do, HC_FIRST=17 begins elsewhere.
class Dice {
public:
    explicit Dice(unsigned seed) : random_(seed) {}
    // Gives 0 to sides - 1, so chance(90) == 0 holds about once in ninety throws and chance(2)
    // reads as a coin. The sides must be positive, as zero would divide by zero. The plain
    // remainder is used instead of a standard distribution, whose results may differ between
    // libraries, while the numbers of mt19937 are laid down by the standard.
    int operator()(int sides) { return static_cast<int>(random_() % static_cast<unsigned>(sides)); }

private:
    std::mt19937 random_;
};
// A variable that is set but doesn't start with a number makes std::stoul throw, so a mistyped
// value ends the test instead of quietly running the everyday seeds.
unsigned FromEnvironment(const char* name, unsigned otherwise) {
    const char* const text = std::getenv(name);
    return text ? static_cast<unsigned>(std::stoul(text)) : otherwise;
}
unsigned FirstSeed() {
    return FromEnvironment("HC_FIRST", 1);
}
// HC_SEEDS replaces the everyday count of whichever test asks. With HC_FIRST=17 and no HC_SEEDS, a
// test with three everyday seeds runs 17, 18 and 19.
unsigned Seeds(unsigned everyday) {
    return FromEnvironment("HC_SEEDS", everyday);
}

using Log = std::vector<std::string>;
// Takes what the pool holds at this moment, so it has to be called once for each tick: twice would
// double the events, and a skipped tick would lose them. As text, two logs compare with == and can
// be read when they differ.
void Append(Log& log, const GameSimulation& simulation) {
    for (const EventWrapper& event : simulation.Context().EventsPool().Events()) log.push_back(ToJson(event));
}

// A battle on a screen that nobody watches.
class Screen {
public:
    // The nodes are counted after a first frame and before the match gets its node. Tests that
    // compare with this number at the end therefore also demand that the match's own node is gone.
    Screen() {
        TimeManager::Setup(TimeManager::State::Metagame, TimeManager::DefaultConfig());
        host.RunFrame();
        nodes = CountNodes(host.Scene().Root());
        match = &host.Scene().AddNode("Match").Add<MatchController>();
        match->SetEnabled(false);
    }

    // Only begins the loading; frames have to run before the task in load is done. A second call
    // puts a new task in place of the old one, on the same controller.
    void Load(const Match& what) {
        load = match->LoadMatch(SimulationDataFactory::CreateSimulationData(what), what.SceneId.value_or(""), 56);
    }
    void Start(const Match& what) {
        Load(what);
        // Loading needs both frames and worker threads, so each short frame is followed by a wait
        // for the workers. The limit of 2000 frames keeps a load that never finishes from hanging
        // the test here.
        for (int i = 0; i < 2000 && !load.IsDone(); ++i) host.RunFrame(0.001), engine::WaitForWorkers(5);
        load.Result();
        // The speeds of Gameplay have to be in force before the battle begins, since a Screen
        // starts out in Metagame.
        TimeManager::SetState(TimeManager::State::Gameplay);
        match->StartMatch();
    }
    // Counts the node itself too: a leaf gives 1, a node with two leaves gives 3.
    static int CountNodes(const engine::Node& node) {
        int count = 1;
        for (std::size_t i = 0; i < node.ChildCount(); ++i) count += CountNodes(node.Child(i));
        return count;
    }

    // Declared first, so it is built before the constructor's body uses it, and destroyed last,
    // after the task and the reference that depend on it.
    engine::Host host{{.headless = true, .graphics = false}};
    engine::Ref<MatchController> match;
    engine::Task<> load;
    int nodes = 0;
};

// What the picture does never reaches the rules: neither the pace of its frames, nor pauses, nor the game's speed.
TEST(MatchOnScreen, GoesAsItGoesWithoutAScreen) {
    constexpr const char* Matches[] = {"campaign", "pvp", "shooter", "guild_boss", "everything"};
    for (unsigned seed = FirstSeed(); seed < FirstSeed() + Seeds(3); ++seed) {
        // Seed 1 takes the campaign, seed 5 takes everything, and seed 6 begins again with the
        // campaign. The three everyday seeds thus reach only the first three matches; the others
        // need HC_SEEDS or HC_FIRST.
        const char* const name = Matches[(seed - 1) % std::size(Matches)];
        SCOPED_TRACE(std::string(name) + " " + std::to_string(seed));
        Dice chance(seed);
        const Match match = ReadMatch(name);
        Screen screen;
        screen.Start(match);
        Log shown;
        int tick = 0;
        // One frame may hold several fixed steps or none, so the events are gathered at the steps
        // and not after RunFrame. A step in which the tick stood still, as in a pause, is passed
        // over, or its events would be logged twice.
        const auto steps = screen.host.Loop().On(engine::Phase::FixedStep).Subscribe([&] {
            if (screen.match->Tick() == tick) return;
            tick = screen.match->Tick();
            Append(shown, screen.match->Simulation());
        });
        int ended = 0;
        screen.match->Callbacks.MatchEnded = [&](auto&&...) { ++ended; };
        screen.match->Callbacks.WaitBuffSelection = [&](int, const std::vector<BuffData>& buffs) {
            // Picks among the first three offers, so at least three have to be there. One with a
            // negative index is not sent as an input.
            const BuffData& buff = buffs[static_cast<std::size_t>(chance(3))];
            if (buff.Index >= 0) screen.match->InputBuffSelection(buff.Index, buff.TargetKey);
        };
        // Between 5 and 204, fixed for the whole battle. Each frame then lasts from one
        // millisecond up to this many, so some seeds run smoothly and others stutter with several
        // ticks in a frame.
        const int slowest = 5 + chance(200);
        for (int frame = 0; frame < 200000 && ended == 0; ++frame) {
            // The dice are thrown before anything else is asked, here and below. Speed, pauses and
            // ultimates come at moments that have nothing to do with the ticks.
            if (chance(90) == 0) TimeManager::SetTimescaleByLabel(chance(2) ? "1x" : "4x");
            if (chance(50) == 0) {
                if (TimeManager::IsPaused())
                    screen.match->ResumeMatch(), TimeManager::Resume();
                else
                    screen.match->PauseMatch(), TimeManager::Pause();
            }
            if (chance(60) == 0 && !screen.match->HeroesVisual().empty())
                screen.match->InputUltimate(screen.match->HeroesVisual().begin()->first);
            screen.host.RunFrame(0.001 * (1 + chance(slowest)));
        }
        ASSERT_EQ(ended, 1);
        // Five more seconds of frames, in which the effects that were still playing at the end can
        // die away.
        for (int frame = 0; frame < 100; ++frame) screen.host.RunFrame(0.05);
        EXPECT_EQ(screen.match->Feedbacks()->PlayingCount(), 0u) << "nothing hangs in the air";

        // The inputs that the player gave are written into a copy of the match, which goes through
        // JSON and back before it is played again without a screen. So this also checks that a
        // recorded match survives being saved and read.
        Match recorded = match;
        RecordInputs(screen.match->Simulation(), recorded);
        GameSimulation alone(SimulationDataFactory::CreateSimulationData(ParseMatch(ToJson(recorded))));
        Log expected;
        // Stops at the last tick that was logged above, or earlier if the battle is over, so that
        // both logs cover the same stretch.
        while (alone.IsRunning() && alone.Tick() < tick) {
            alone.Update();
            Append(expected, alone);
        }
        // The lengths come first and end the test if they differ; otherwise a missing event would
        // print two complete logs.
        ASSERT_EQ(shown.size(), expected.size());
        EXPECT_EQ(shown, expected);
    }
}

// Heroes stand in the middle of their tiles, and hold their weapons beside them.
TEST(MatchOnScreen, ShotsLeaveTheHand) {
    Screen screen;
    screen.Start(ReadMatch("campaign"));
    std::vector<IProjectileVisualRef> shots;
    screen.match->Callbacks.ProjectileSpawned = [&](int16_t, const IProjectileVisualRef& shot, bool) {
        shots.push_back(shot);
    };
    for (int frame = 0; frame < 2000 && shots.empty(); ++frame) screen.host.RunFrame(1.0 / 60);
    ASSERT_FALSE(shots.empty());
    const float x = shots[0]->VisualPosition().x;
    // Whole numbers of x are the middles of the tiles. A shot that begins at 2.2 is 0.2 away from
    // the nearest one and passes; one at 2.1 would be too close to the middle.
    EXPECT_GT(std::abs(x - std::nearbyint(x)), 0.15f);
    EXPECT_NE(shots[0]->VisualPosition().y, 0);
    // A third of a second later the shot has to be at height zero exactly, not just near it.
    for (int frame = 0; frame < 20; ++frame) screen.host.RunFrame(1.0 / 60);
    EXPECT_EQ(shots[0]->VisualPosition().y, 0) << "it has come to its own way";
}

// A player can leave whenever he likes, also while the battle still loads or an ultimate holds the time.
TEST(MatchOnScreen, LeavingGivesEverythingBack) {
    std::string fault;
    engine::SetFaultHandler([&](const std::exception_ptr& error, const char*) { fault = engine::FaultText(error); });
    const Match match = ReadMatch("campaign");
    // Under 21 frames the battle is left before it starts, with 0 to 5 most likely still loading.
    // With 60 it is under way, with 130 it ends five frames after the ultimate was asked for at
    // frame 125, and with 400 long after that.
    for (const int frames : {0, 1, 2, 3, 5, 60, 130, 400}) {
        SCOPED_TRACE(frames);
        Screen screen;
        screen.Load(match);
        for (int frame = 0; frame < frames; ++frame) {
            if (frame == 20) {
                // Twenty frames with their waits have to be enough for the campaign to load, as
                // StartMatch needs a finished load.
                ASSERT_TRUE(screen.load.Succeeded());
                screen.match->StartMatch();
            }
            if (frame == 125) screen.match->InputUltimate(screen.match->HeroesVisual().begin()->first);
            screen.host.RunFrame(0.08);
            engine::WaitForWorkers(5);
        }
        // Releasing is a task of its own, which gets five frames to finish. The interrupted load
        // has to come to an end as well, and not wait for ever.
        engine::Task<> released = screen.match->ReleaseMatch();
        for (int frame = 0; frame < 5; ++frame) screen.host.RunFrame(0.08);
        EXPECT_TRUE(released.Succeeded());
        EXPECT_TRUE(screen.load.IsDone());
        // The release leaves the controller's node standing, so it is destroyed separately, and a
        // few frames run before the nodes are counted.
        screen.match->Owner().Destroy();
        for (int frame = 0; frame < 5; ++frame) screen.host.RunFrame(0.5);
        EXPECT_EQ(VisualModels::Count(), 0);
        EXPECT_EQ(Screen::CountNodes(screen.host.Scene().Root()), screen.nodes);
        // A battle left in the middle of an ultimate must not leave the loop standing still.
        EXPECT_EQ(screen.host.Loop().TimeScale(), 1);
        EXPECT_EQ(fault, "");
    }
    // The handler refers to the local fault, so it is taken off before that goes out of scope.
    engine::SetFaultHandler({});
}

// Whatever is going on: any battle, any moment, from within any of its callbacks, with and without a release before.
TEST(MatchOnScreen, AnyMomentIsGoodToLeave) {
    for (unsigned seed = FirstSeed(); seed < FirstSeed() + Seeds(5); ++seed) {
        SCOPED_TRACE(seed);
        Dice chance(seed);
        std::string fault;
        engine::SetFaultHandler(
            [&](const std::exception_ptr& error, const char*) { fault = engine::FaultText(error); });
        constexpr const char* Matches[] = {"campaign", "pvp", "shooter", "guild_boss"};
        Screen screen;
        engine::Task<> released;
        // A third of the rounds leave within the first dozen frames, when the loading is hardly
        // done; the rest anywhere in the first 600. It isn't const because leave() sets it to zero
        // to end the loop below.
        int left = chance(3) == 0 ? chance(12) : chance(600);
        // How many callbacks go by before one of them leaves: with 0 the first one does it, with 7
        // the eighth. Small numbers are drawn more often, so that the very first events of a
        // battle are tried too.
        const int callbacksLeft = chance(2) == 0 ? chance(8) : chance(600);
        int calls = 0;
        // Works once: a node that is gone or a release that has begun makes further calls do
        // nothing. That matters because it is called from within callbacks and again after the
        // loop. One time in four the node is destroyed with no release before.
        const auto leave = [&] {
            if (!screen.match || released) return;
            if (chance(4) == 0)
                screen.match->Owner().Destroy();
            else
                released = screen.match->ReleaseMatch();
            left = 0;
        };
        // Half of the rounds set no callbacks at all, so the controller also has to do without
        // them.
        if (chance(2) == 0) {
            MatchCallbacks& on = screen.match->Callbacks;
            // Takes any arguments, so the same lambda fits callbacks of different shapes. The
            // copies share one counter through the reference to calls. As released is filled only
            // when ReleaseMatch has returned, the check concerns callbacks that come after that.
            const auto count = [&](auto&&...) {
                EXPECT_FALSE(released) << "nobody listens any more";
                if (++calls > callbacksLeft) leave();
            };
            on.HeroSpawned = count;
            on.HeroUnspawn = count;
            on.EnemySpawned = count;
            on.EnemyUnspawn = count;
            on.ProjectileSpawned = count;
            on.ProjectileUnspawn = on.PropHit = on.PropUnspawn = count;
            on.EnemyReceiveDamage = count;
            on.CameraEventTriggered = count;
            on.UltimateSequenceState = count;
            on.WaveDeployed = count;
            on.MatchEnded = count;
        }
        screen.Load(ReadMatch(Matches[chance(4)]));
        for (int frame = 0; frame < left; ++frame) {
            // Starts whatever has been loaded and not started yet, which covers the first battle
            // as well as those that the reload below puts in its place.
            if (screen.load.Succeeded() && screen.match->State() == MatchState::None) {
                TimeManager::SetState(TimeManager::State::Gameplay);
                TimeManager::SetTimescaleByLabel(chance(2) ? "4x" : "1x");
                screen.match->StartMatch();
            }
            if (chance(30) == 0 && !screen.match->HeroesVisual().empty())
                screen.match->InputUltimate(screen.match->HeroesVisual().begin()->first);
            // Another battle is asked for only when the last load has succeeded, possibly in the
            // middle of a running battle.
            if (chance(90) == 0 && screen.load.Succeeded()) screen.Load(ReadMatch(Matches[chance(4)]));
            // From 0 to 159 milliseconds; a frame in which no time passes is allowed too.
            screen.host.RunFrame(0.001 * chance(160));
            // The workers are waited for in only a third of the frames, so that loads finish at
            // different points of the frame loop.
            if (chance(3) == 0) engine::WaitForWorkers(5);
        }
        leave();
        for (int frame = 0; frame < 5; ++frame) screen.host.RunFrame(0.08);
        // There is no release to look at when the node was destroyed directly.
        EXPECT_TRUE(!released || released.Succeeded());
        EXPECT_TRUE(screen.load.IsDone());
        if (screen.match) screen.match->Owner().Destroy();
        for (int frame = 0; frame < 5; ++frame) screen.host.RunFrame(0.5);
        EXPECT_EQ(VisualModels::Count(), 0);
        EXPECT_EQ(Screen::CountNodes(screen.host.Scene().Root()), screen.nodes);
        // Not compared with 1, because the battle may have been running at 4x; it just must not
        // stay frozen.
        EXPECT_NE(screen.host.Loop().TimeScale(), 0);
        EXPECT_EQ(fault, "");
        engine::SetFaultHandler({});
    }
}

// The same, but nobody releases: another battle takes the place of the first, and then the node just goes.
TEST(MatchOnScreen, EndsWithItsNode) {
    Screen screen;
    screen.Start(ReadMatch("campaign"));
    for (int frame = 0; frame < 120; ++frame) screen.host.RunFrame(0.08);
    // The second battle is loaded and started on the controller that still runs the first, without
    // a release in between.
    screen.Start(ReadMatch("guild_boss"));
    for (int frame = 0; frame < 120; ++frame) screen.host.RunFrame(0.08);
    screen.match->Owner().Destroy();
    for (int frame = 0; frame < 5; ++frame) screen.host.RunFrame(0.5);
    EXPECT_EQ(VisualModels::Count(), 0);
    EXPECT_EQ(Screen::CountNodes(screen.host.Scene().Root()), screen.nodes);
}

// Ids come round again: what is left of the dead takes nothing from the living, and the dead do nothing more.
TEST(MatchOnScreen, AnIdBelongsToWhoHasItNow) {
    // The events below are published by hand, so this id must not belong to anyone in the campaign
    // itself.
    constexpr std::int16_t Id = 4000;
    Screen screen;
    screen.Start(ReadMatch("campaign"));
    // The simulation stands still from here on and adds no events of its own, while frames still
    // move the visuals and effects.
    screen.match->PauseMatch();
    EventBus& events = screen.match->PresentEventBus();
    int left = 0;
    screen.match->Callbacks.EnemyUnspawn = [&](auto&&...) { ++left; };
    const auto run = [&](double seconds) {
        for (double time = 0; time < seconds; time += 0.05) screen.host.RunFrame(0.05);
    };
    OnEnemySpawnedEvent enemy;
    enemy.EntityId = Id;
    enemy.AssetKey = "slime";
    enemy.Faction = "fire";
    enemy.InitialPosition = {0, 9};
    enemy.Scale = 1;
    events.Publish(Id, 0, enemy);
    run(0.2);
    const IEnemyVisualRef first = screen.match->GetEnemyVisual(Id);
    EXPECT_NE(first->Key(), "loading");
    // These leave as much as possible hanging on the id: an overlay, a playing effect, and a
    // ranged attack whose shot is due after 0.8 seconds. The unspawn follows at once, before any
    // of it is over.
    screen.match->Feedbacks()->BeginPlayOnOverlay(Id);
    screen.match->Feedbacks()->Play(VqFeedbackController::Kind::TargetHit, "enemy_die_feedback", Id);
    OnEnemyPrepAttackEvent attack;
    attack.EntityId = Id;
    attack.AtkCooldown = Fix64::FromFloat(0.8f);
    attack.IsRanged = true;
    events.Publish(Id, 0, attack);
    events.Publish(Id, 0, OnEnemyUnspawnEvent{.EntityId = Id});
    // The id is given out again after 0.7 seconds, before the shot is due, and the check comes at
    // about 0.9, when it would have been fired. The first enemy hasn't been reported as gone by
    // then; that comes within the next half second, and must not take the second one along.
    run(0.7);
    events.Publish(Id, 0, enemy);
    run(0.2);
    EXPECT_EQ(left, 0);
    EXPECT_EQ(screen.match->Feedbacks()->PlayingCount(), 1u) << "no shot from a dead enemy";
    run(0.5);
    EXPECT_EQ(left, 1);
    const IEnemyVisualRef second = screen.match->GetEnemyVisual(Id);
    ASSERT_TRUE(second);
    // The same id now leads to another object, standing at its own spawn point: the 9 of the flat
    // position becomes z on the screen.
    EXPECT_NE(second, first);
    EXPECT_EQ(second->VisualPosition(), engine::Vec3(0, 0, 9));
    screen.match->Feedbacks()->EndPlayOnOverlay();
}

// One effect for each entity, whoever asks for it how often; it goes back to its pool when it has died away.
TEST(MatchOnScreen, EffectsTakeTheirTimeToEnd) {
    Screen screen;
    screen.Start(ReadMatch("campaign"));
    // With the battle paused, its own effects don't disturb the counts below.
    screen.match->PauseMatch();
    VqFeedbackController& feedbacks = *screen.match->Feedbacks();
    const std::int16_t hero = screen.match->HeroesVisual().begin()->first;
    constexpr auto Kind = VqFeedbackController::Kind::TargetHit;
    constexpr const char* Key = "enemy_die_feedback";
    int done = 0;
    const auto count = [&] { ++done; };
    EXPECT_TRUE(feedbacks.Play(Kind, Key, hero));
    EXPECT_TRUE(feedbacks.Play(Kind, Key, hero));
    // An unknown key is refused and adds nothing to the count.
    EXPECT_FALSE(feedbacks.Play(Kind, "nothing", hero));
    EXPECT_EQ(feedbacks.PlayingCount(), 1u);
    // The first stop lets the effect die away and calls back only then. The second finds it
    // already stopping and calls back at once, which is why done reaches 1 while the effect still
    // counts as playing.
    feedbacks.Stop(Kind, Key, hero, false, count);
    EXPECT_EQ(done, 0);
    feedbacks.Stop(Kind, Key, hero, false, count);
    EXPECT_EQ(done, 1) << "the second stop has nothing to wait for";
    EXPECT_EQ(feedbacks.PlayingCount(), 1u);
    for (int frame = 0; frame < 10; ++frame) screen.host.RunFrame(0.1);
    EXPECT_EQ(done, 2);
    EXPECT_EQ(feedbacks.PlayingCount(), 0u);
    feedbacks.Play(Kind, Key, hero);
    // Unlike Stop above, this empties the count at once, without a frame in between.
    feedbacks.StopAll();
    EXPECT_EQ(feedbacks.PlayingCount(), 0u);
}

// Also when something moves it in its last moment.
TEST(MatchOnScreen, WhoDiesFallsAndStaysDown) {
    Screen screen;
    screen.Start(ReadMatch("campaign"));
    int fallen = 0;
    screen.match->Callbacks.EnemyUnspawn = [&](std::int16_t id, int, int) {
        // The visual can still be found by its id while the callback runs, so its last state can
        // be read here.
        EXPECT_EQ(screen.match->GetEnemyVisual(id)->VisualAnimator().CurrentStateHash(), engine::NameId("Dead").value);
        ++fallen;
    };
    for (int frame = 0; frame < 3000 && fallen < 10; ++frame) screen.host.RunFrame(0.05);
    EXPECT_EQ(fallen, 10);
}

// Also one who comes in zigzag, and slides along the wall.
TEST(MatchOnScreen, WhoHitsTheWallIsSeenToStrike) {
    Screen screen;
    Match zigzag = test::SmallMatch({test::Archer()}, 8);
    zigzag.Enemies->front().Path = "Zigzag";
    screen.Start(zigzag);
    int hits = 0;
    screen.match->Callbacks.BarrierHit = [&](std::int16_t id, Team, bool) {
        EXPECT_EQ(screen.match->GetEnemyVisual(id)->VisualAnimator().CurrentStateHash(),
                  engine::NameId("Attack").value);
        ++hits;
    };
    for (int frame = 0; frame < 3000 && hits < 8; ++frame) screen.host.RunFrame(0.05);
    // More than eight are allowed, since several enemies may strike within the last frame.
    EXPECT_GE(hits, 8);
}

// At any pace of the game and of its frames: the health falls as the shot arrives.
TEST(MatchOnScreen, EnemyShotsArriveWhenTheWallIsHit) {
    Match match = test::SmallMatch({test::Archer()}, 1);
    // The many hit points in the stats below keep the enemy alive against the archer until five
    // shots have landed.
    match.Enemies->front().IsRanged = true;
    //                                Radius Scale Hp      Damage AtkCooldown Speed Range
    match.Enemies->front().Stats = {50, 100, 900000, 1000, 1250, 300, 450};
    for (const char* const pace : {"1x", "2x", "4x"}) {
        for (const int framesPerSecond : {144, 60, 31}) {
            SCOPED_TRACE(pace + std::string(" ") + std::to_string(framesPerSecond));
            Screen screen;
            screen.Start(match);
            TimeManager::SetTimescaleByLabel(pace);
            engine::Node& team = *screen.match->Owner().Find("TeamHome");
            const IBarrierVisualRef wall = screen.match->BarriersVisual().begin()->second;
            // A shot is a child of the team's node with a VfxPlayer. It has arrived when it is
            // half a unit from the wall, with a thousandth to spare for rounding.
            const auto hasArrived = [&] {
                for (std::size_t i = 0; i < team.ChildCount(); ++i) {
                    const engine::Node& child = team.Child(i);
                    if (child.Get<VfxPlayer>() && child.Position().z < wall->VisualPosition().z + 0.501f) return true;
                }
                return false;
            };
            // Zero in arrival or fall means that this half of the pair hasn't been seen yet.
            int frame = 0, arrival = 0, fall = 0, hits = 0;
            for (bool arrived = false, falls = false; frame < 20000 && hits < 5; ++frame) {
                const std::int64_t hp = wall->VisualHP();
                screen.host.RunFrame(1.0 / framesPerSecond);
                // std::exchange gives back the old value and stores the new one, so this holds
                // only in the frame where a shot newly arrives, not while it stays there. The next
                // line does the same for the falling health.
                if (!std::exchange(arrived, hasArrived()) && arrived) arrival = frame;
                if (!std::exchange(falls, wall->VisualHP() < hp) && falls) fall = frame;
                if (arrival == 0 || fall == 0) continue;
                // Judged once both halves are known, whichever came first: arrival in frame 120
                // and fall in 121 pass, 122 would not. Then both are cleared for the next shot.
                EXPECT_NEAR(arrival, fall, 1);
                arrival = fall = 0;
                ++hits;
            }
            EXPECT_EQ(hits, 5);
        }
    }
}

// The upper half is the lower one turned over. Its enemies shoot at their own wall all the same, and fire rises there.
TEST(MatchOnScreen, ADuelLooksRightOnBothSides) {
    Match match = ReadMatch("pvp");
    for (MatchEnemy& enemy : *match.Enemies) {
        enemy.IsRanged = true;
        //             Radius Scale Hp      Damage AtkCooldown Speed Range
        enemy.Stats = {30, 100, 900000, 100, 1250, 300, 300};
    }
    Screen screen;
    screen.Start(match);
    // Sets every enemy that spawns from now on alight, so that there are flames to look at in both
    // halves.
    screen.match->Callbacks.EnemySpawned = [&](std::int16_t id, auto&&...) {
        screen.match->Feedbacks()->Play(VqFeedbackController::Kind::StatusEffect, "feedback_effect_burn", id, false,
                                        true);
    };
    for (int frame = 0; frame < 200; ++frame) screen.host.RunFrame(0.05);
    for (const auto& [side, wall] : {std::pair("TeamHome", 2.0f), std::pair("TeamVisitor", 15.0f)}) {
        SCOPED_TRACE(side);
        const engine::Node& team = *screen.match->Owner().Find(side);
        float nearest = 100;
        int flames = 0, rising = 0;
        // A std::function, because a lambda cannot call itself by name. Only direct children of
        // the team count as shots, while fire is looked for at any depth.
        const std::function<void(const engine::Node&)> look = [&](const engine::Node& node) {
            if (node.Parent() == &team && node.Get<VfxPlayer>())
                nearest = std::min(nearest, std::abs(node.WorldPosition().z - wall));
            if (auto* const fire = node.Get<engine::WorldParticles>(); fire && fire->Effect()->name == "fire") {
                // A flame is counted anew in every frame it lives, and its velocity must point to
                // positive z in both halves, though one of them is turned over.
                for (const engine::Particle& flame : fire->Systems()[1]->Live())
                    ++flames, rising += flame.velocity.z > 0;
            }
            for (std::size_t i = 0; i < node.ChildCount(); ++i) look(node.Child(i));
        };
        // Looks after every frame and keeps the smallest distance, since a shot is at the wall
        // only briefly.
        for (int frame = 0; frame < 60; ++frame) screen.host.RunFrame(0.05), look(team);
        EXPECT_LT(nearest, 0.01f);
        EXPECT_GT(flames, 0);
        EXPECT_EQ(rising, flames);
    }
}

// Its tag is there before its first record.
TEST(MatchOnScreen, ABarIsAsLongAsItsEnemyIsWide) {
    Match match = test::SmallMatch({}, 1);
    // The first of the stats is the radius, from which the length of the bar follows.
    match.Enemies->front().Stats->front() = 70;
    Screen screen;
    screen.Start(match);
    engine::Node& canvas = screen.host.Ui().Root();
    auto& cameras = screen.host.Scene().AddNode().Add<CameraManager>();
    auto& tag = screen.host.Views().Create<EnemyTag>(canvas);
    screen.match->Callbacks.EnemySpawned = [&](std::int16_t, const IEnemyVisualRef& enemy, auto&&...) {
        tag.Setup(enemy, cameras.Gameplay(), engine::RectTransform::Of(canvas), false);
    };
    for (int frame = 0; frame < 60; ++frame) screen.host.RunFrame(0.05);
    EXPECT_EQ(tag.SliderSize(), (engine::Vec2{200, 20}));
}

TEST(MatchOnScreen, WhoSprintsLeavesATrail) {
    Screen screen;
    Match sprint = test::SmallMatch({}, 1);
    sprint.Enemies->front().Abilities = {{"SpeedBoost", "60"}};
    screen.Start(sprint);
    int begun = 0;
    float seconds = 0;
    for (int frame = 0; frame < 600; ++frame) {
        const std::size_t before = screen.match->Feedbacks()->PlayingCount();
        screen.host.RunFrame(0.05);
        const std::size_t now = screen.match->Feedbacks()->PlayingCount();
        // Counts the frames in which more effects play than before, so a trail that broke off and
        // began again would give 2. The time adds up the frames in which anything plays, about 42
        // to 58 of them for the range allowed below.
        begun += now > before;
        seconds += now > 0 ? 0.05f : 0;
    }
    EXPECT_EQ(begun, 1);
    EXPECT_NEAR(seconds, 2.5f, 0.4f) << "two seconds, and a moment to die away";
}

TEST(MatchOnScreen, UltimatesFreezeTheGameForTheirSequence) {
    Screen screen;
    screen.Start(ReadMatch("campaign"));
    TimeManager::SetTimescaleByLabel("2x");
    std::vector<std::pair<bool, double>> states;
    screen.match->Callbacks.UltimateSequenceState = [&](bool active, auto&&...) {
        // Real time, because the game's own time stands still between the two calls.
        states.emplace_back(active, screen.host.Loop().RealTime());
    };
    const std::int16_t hero = screen.match->HeroesVisual().begin()->first;
    int tickWhileFrozen = -1;
    for (int frame = 0; frame < 3000 && states.size() < 2; ++frame) {
        // Asked again in every frame, as the ultimate may not be ready yet; requests during the
        // sequence must not begin another.
        screen.match->InputUltimate(hero);
        screen.host.RunFrame(0.01);
        if (states.size() == 1) {
            EXPECT_EQ(screen.host.Loop().TimeScale(), 0);
            // The tick of the first frozen frame is kept, and each later frozen frame has to show
            // the same one.
            if (tickWhileFrozen < 0) tickWhileFrozen = screen.match->Tick();
            EXPECT_EQ(screen.match->Tick(), tickWhileFrozen);
        }
    }
    ASSERT_EQ(states.size(), 2u);
    EXPECT_EQ(screen.match->GetHeroVisual(hero)->VisualAnimator().CurrentStateHash(), engine::NameId("Ultimate").value);
    EXPECT_NEAR(states[1].second - states[0].second, 0.6, 0.03);
    // Back to the 2x chosen before the ultimate, not to normal speed.
    EXPECT_EQ(screen.host.Loop().TimeScale(), 2);
}

}  // namespace
}  // namespace battle
