// What stands around a battle: the game's speed, the cameras, tags, pools and effects.

#include <gtest/gtest.h>

#include <cmath>

#include "battle/presentation/camera/camera_manager.h"
#include "battle/presentation/feedback/feedback_list.h"
#include "battle/presentation/match/snapshot_manager.h"
#include "battle/presentation/match/time_manager.h"
#include "battle/presentation/pools/instance_pool.h"
#include "battle/presentation/tags/unit_tags.h"
#include "battle/presentation/vfx/particle_vfx.h"
#include "battle/presentation/vfx/vfx_design.h"
#include "battle/presentation/visuals/enemy_visual.h"
#include "battle/presentation/visuals/null_visuals.h"
#include "battle/simulation/events/enemy_events.h"
#include "engine/device/device.h"
#include "engine/driver/host.h"
#include "engine/world/world_camera.h"

namespace battle {
namespace {

using engine::Vec3;

// Gives each test a headless host of its own, whose time moves only through frames that the test
// asks for.
struct Stage : testing::Test {
    void Advance(double seconds) {
        // Cuts the time into frames of at most 0.01 seconds: 0.025 becomes 0.01, 0.01 and 0.005.
        // The small limit keeps a rest left by rounding from costing another frame.
        for (double left = seconds; left > 1e-9; left -= 0.01) host.RunFrame(std::min(left, 0.01));
    }
    engine::Host host{{.headless = true, .graphics = false}};
};

TEST_F(Stage, TheGameRemembersItsSpeeds) {
    using State = TimeManager::State;
    engine::Settings& settings = host.Device().Settings();
    settings.SetInt("ReplayTimeScale", 99);  // of a version with more speeds
    TimeManager::Setup(State::Metagame, TimeManager::DefaultConfig());
    TimeManager::SetState(State::Gameplay);
    EXPECT_EQ(host.Loop().TimeScale(), 1);
    // Pause and freeze are held apart. Lifting the freeze leaves the game at 0 because the pause
    // still holds, and the speed chosen meanwhile is stored at once but takes effect only on
    // Resume.
    TimeManager::Pause();
    TimeManager::Freeze();
    TimeManager::SetTimescaleByLabel("2x");
    EXPECT_EQ(settings.Int("GameplayTimeScale"), 2);
    TimeManager::Unfreeze();
    EXPECT_EQ(host.Loop().TimeScale(), 0);
    TimeManager::Resume();
    EXPECT_EQ(host.Loop().TimeScale(), 2);
    TimeManager::SetState(State::Replay);
    // The stored 99 has not been taken as it is; the replay runs at 4.
    EXPECT_EQ(host.Loop().TimeScale(), 4);
    TimeManager::SetState(State::Metagame);
    TimeManager::SetTimescaleByLabel("4x");
    EXPECT_TRUE(TimeManager::IsLabelActive("1x")) << "a speed that the scene lacks";
    TimeManager::Reset();
    TimeManager::SetState(State::Gameplay);
    EXPECT_TRUE(TimeManager::IsLabelActive("1x"));

    TimeManager::SetState(State::Undefined);
    // This speed is set past the TimeManager. The freeze on top of the pause finds a time scale of
    // 0 and must not take that for the speed to return to.
    host.Loop().SetTimeScale(3);
    TimeManager::Pause();
    TimeManager::Freeze();
    TimeManager::Unfreeze();
    EXPECT_EQ(host.Loop().TimeScale(), 0);
    TimeManager::Resume();
    EXPECT_EQ(host.Loop().TimeScale(), 3) << "what has no list of speeds keeps its own";
}

TEST_F(Stage, TheCameraFramesTheFieldAndShakes) {
    auto& rig = host.Scene().AddNode().Add<CameraManager>();
    auto& camera = *rig.Gameplay().Owner().Get<GameplayCameraController>();
    const engine::Node& node = rig.Gameplay().Owner();
    camera.Setup(13, 0, 0.1f, nullptr, {});
    EXPECT_NEAR(rig.Gameplay().Lens().orthographicSize, 5.988, 0.001);
    EXPECT_NEAR(node.WorldPosition().z, 5.778, 0.001);

    const Vec3 rest = node.WorldPosition();
    camera.LightShake();
    // The shakes overlap, and a third begins while the camera is still displaced. If one of them
    // took the displaced position for its rest, the camera wouldn't come back to where it was.
    camera.MediumShake();
    Advance(0.1);
    EXPECT_GT((node.WorldPosition() - rest).Length(), 0.001f);
    camera.PunchDownShake();
    Advance(1);
    EXPECT_LT((node.WorldPosition() - rest).Length(), 1e-5f);

    camera.DoIntroAnimation();
    Advance(1);
    camera.ResetPositionAndSize(false);  // breaks it off
    // A little more time passes, in which an intro that was still running would change the size
    // again.
    Advance(0.1);
    EXPECT_NEAR(rig.Gameplay().Lens().orthographicSize, 5.988, 0.001);
    camera.DoFinishAnimation();
    // Long enough for the closing move to end, which leaves the view 1.2 times as large: about
    // 7.19.
    Advance(7.1);
    EXPECT_NEAR(rig.Gameplay().Lens().orthographicSize, 5.988 * 1.2, 0.001);
}

TEST_F(Stage, PoolsHandOutWhatCameBackLast) {
    InstanceTemplate what{.Name = "Shot", .Scale = {2, 2, 2}};
    int added = 0;
    // The pool starts with two instances, Shot0 and Shot1. Only the third request finds it empty,
    // so exactly one AddNew is reported.
    InstancePool pool(std::move(what), "Shots", 2, host.Scene(), [&](InstancePool::ActionType action, engine::Node&) {
        added += action == InstancePool::ActionType::AddNew;
    });
    engine::Node& a = pool.GetNextAvailable({1, 2, 3});
    engine::Node& b = pool.GetNextAvailable();
    EXPECT_EQ(pool.GetNextAvailable().Name(), "Shot2");
    EXPECT_EQ(added, 1);
    pool.Return(a);
    pool.Return(b);
    EXPECT_FALSE(a.Active());
    // A returned instance is switched off but keeps the scale of its template.
    EXPECT_EQ(a.Scale(), Vec3(2, 2, 2));
    EXPECT_EQ(&pool.GetNextAvailable(), &b);
    // At this point a is the only one waiting in the pool. Destroying it from outside leaves the
    // pool with nothing to give, so it has to make a fourth.
    a.Destroy();
    host.RunFrame();
    EXPECT_EQ(pool.GetNextAvailable().Name(), "Shot3") << "a destroyed instance is not handed out";
}

// The blow falls when the attack lands: half the cooldown at rest, the swing at its very end.
TEST_F(Stage, EnemiesSwingInTime) {
    engine::Node& root = host.Scene().AddNode();
    auto& model = root.Add<VisualModel>();
    model.Body = &root.AddChild("Body");
    model.AttackExeTime = 0.5f;
    EventBus events;
    const auto enemy = std::make_shared<EnemyVisual2d>(engine::Ref<VisualModel>(&model));
    enemy->Bind(events, 3, 1, 1, 1, 56);
    // The visual gets one record with hit points before the attack, so that it counts as alive.
    EnemySnapshot alive;
    alive.HP = alive.MaxHP = 10;
    enemy->Sync(alive, Snapshot(0), SnapshotManager(nullptr, 0, 0.1f, 0, 100), 0, false);
    const auto state = [&] { return enemy->VisualAnimator().CurrentStateHash(); };
    const auto is = [](const char* name) { return engine::NameId(name).value; };

    OnEnemyPrepAttackEvent attack;
    // With a cooldown of 2 and a swing of 0.5, the enemy rests until 1.0, prepares until 1.5 and
    // then attacks. The checks lie 0.05 to either side of each change.
    attack.AtkCooldown = 2;
    events.Publish(std::int16_t{3}, 0, attack);
    EXPECT_EQ(state(), is("Idle"));
    Advance(0.95);
    EXPECT_EQ(state(), is("Idle"));
    Advance(0.1);
    EXPECT_EQ(state(), is("PrepareAttack"));
    Advance(0.4);
    EXPECT_EQ(state(), is("PrepareAttack"));
    Advance(0.1);
    EXPECT_EQ(state(), is("Attack"));
    // Released with an attack just begun: neither that nor a death published under its id may
    // still move the animator.
    events.Publish(std::int16_t{3}, 0, attack);
    enemy->Release();
    events.Publish(std::int16_t{3}, 0, OnEnemyDiedEvent());
    Advance(2);
    EXPECT_NE(state(), is("Dead"));
}

// An enemy whose hit points the test sets directly, out of 100, without a simulation behind it.
struct Target final : NullVisual<IEnemyVisual> {
    void Sync(const EnemySnapshot&, const Snapshot&, const IQuerySnapshot&, float, bool) override {}
    std::string Key() const override { return {}; }
    std::int64_t VisualHP() const override { return hp; }
    std::int64_t VisualMaxHP() const override { return 100; }
    float CollisionRadius() const override { return 0.425f; }
    std::int64_t hp = 100;
};

TEST_F(Stage, BarsComeUpWithDamageAndGoAgain) {
    auto& tag = host.Views().Create<EnemyTag>(host.Ui().Root());
    const auto target = std::make_shared<Target>();
    auto& rig = host.Scene().AddNode().Add<CameraManager>();
    rig.Gameplay().Lens().orthographicSize = 5;
    tag.Setup(target, rig.Gameplay(), engine::RectTransform::Of(host.Ui().Root()), false);
    const auto shows = [&] { return tag.sliderHP->Owner().ActiveSelf(); };
    Advance(0.1);
    EXPECT_FALSE(shows());
    EXPECT_EQ(tag.SliderSize(), (engine::Vec2{135, 12.5f}));
    // A loss brings the bar up for about three seconds: it is still there after 2.9 and gone after
    // 3.2.
    target->hp = 60;
    Advance(2.9);
    EXPECT_TRUE(shows());
    Advance(0.3);
    EXPECT_FALSE(shows());
    // At 15 of 100 the bar stays well beyond those three seconds, which it did not at 60.
    target->hp = 15;
    Advance(5);
    EXPECT_TRUE(shows()) << "low hit points stay in sight";
    tag.SetBarShown(false);
    Advance(0.1);
    EXPECT_FALSE(shows()) << "they are shown elsewhere";
    // Tags are used again, so Setup has to undo the hiding that the last user asked for.
    tag.Setup(target, rig.Gameplay(), engine::RectTransform::Of(host.Ui().Root()), false);
    Advance(0.1);
    EXPECT_TRUE(shows()) << "the tag's next user has its bar";
    target->hp = 0;
    Advance(0.1);
    EXPECT_FALSE(shows());

    const TagTextFeedbackStyle style{TagTextFeedbackAnim::Hit, {}, 0.5f};
    for (const char* text : {"1", "2", "3", "4"}) tag.AddSkillText(text, style);
    // The newest text comes first in the list.
    EXPECT_EQ(tag.skillTextList[0]->text->Text(), "4");
    Advance(0.6);
    EXPECT_FALSE(tag.skillTextList[0]->IsPlaying());
}

// From one battle of a row to the next a wall doesn't know its hit points for a while.
TEST_F(Stage, AWallLooksFullUntilItsBattleBegins) {
    auto& tag = host.Views().Create<BarrierTag>(host.Ui().Root());
    auto& rig = host.Scene().AddNode().Add<CameraManager>();
    const auto wall = std::make_shared<NoVisualBarrier>(Vec3(), Vec3(), 1);
    tag.Setup(wall, rig.Gameplay(), engine::RectTransform::Of(host.Ui().Root()), false);
    Advance(0.5);
    // Unknown hit points show as a full bar without a number, not as an empty one.
    EXPECT_EQ(tag.sliderHP->CurrentValue(), 1);
    EXPECT_EQ(tag.textHP->Text(), "");
}

// While an ultimate stops the game, its effects go on by themselves; an old stop doesn't reach the next use.
TEST_F(Stage, EffectsPlayWhileTimeStandsStill) {
    VfxDesign design;
    VfxDesign::Part& part = design.parts.emplace_back();
    part.effect = "trail";
    // Makes the part wait for the Delay that is handed over with the transform below.
    part.delayed = true;
    engine::Node& node = host.Scene().AddNode();
    design.Build(node);
    auto& player = *node.Get<VfxPlayer>();
    const engine::WorldParticles& particles = *player.GetFeedbacks<ParticleVfx>()[0]->Particle;
    host.Loop().SetTimeScale(0);
    player.ApplyTransform({.Delay = 0.2f});
    player.PlayTimeScaleIndependent(1);
    // The delay of 0.2 runs although the time scale is 0: nothing after 0.1, playing after 0.3.
    Advance(0.1);
    EXPECT_FALSE(particles.IsPlaying());
    Advance(0.2);
    EXPECT_TRUE(particles.IsPlaying());
    EXPECT_EQ(player.Stop(), 500);
    player.ApplyTransform({});
    // Played again straight after the stop. If the end of that stop were still pending, it would
    // cut off the new effect within the second that follows.
    player.PlayTimeScaleIndependent(1);
    Advance(1);
    EXPECT_TRUE(particles.IsPlaying());
}

// Every feedback file is sound: all of them load, and the list names only those that exist.
TEST_F(Stage, AllFeedbacksAreThere) {
    // The list is asked with one key that it has to cope with although nothing is named so.
    for (const auto& feedback : FeedbackList::For({"shot_arrow", "something_new"})) {
        EXPECT_NO_THROW(FeedbackData(feedback.Key, engine::Assets::Current().Get<FeedbackDesign>(feedback.FeedbackData),
                                     host.Scene()))
            << feedback.Key;
    }
    // Goes through the files themselves, so one that the list above doesn't mention has to load as
    // well.
    for (const auto* file : host.Assets().List("feedbacks")) {
        EXPECT_NO_THROW(host.Assets().Get<FeedbackDesign>(file->key)) << file->key;
    }
}

}  // namespace
}  // namespace battle
