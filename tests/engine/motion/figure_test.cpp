/*
 * Checks figures and particle effects, both with the assets that ship and with small designs
 * written into the tests. The shipped models, effects, animations and timelines are listed and
 * loaded one by one, so a new file is covered without a change here. Playback is tested on a bare
 * player, which is advanced by hand, and on components in a scene, which move when the clock is
 * advanced and the loop runs a frame. The quality level is shared by the whole program, so a test
 * that lowers it sets it back.
 */
#include "engine/motion/figure.h"

#include <gmock/gmock.h>

#include <array>
#include <filesystem>
#include <set>

#include "engine/assets/assets.h"
#include "engine/core/quality.h"
#include "engine/device/files.h"
#include "engine/motion/animator.h"
#include "engine/motion/figure_player.h"
#include "engine/motion/particles.h"
#include "engine/motion/timeline.h"
#include "engine/motion/world_figure.h"
#include "engine/render/draw_list.h"
#include "engine/render/mesh.h"
#include "engine/scene/scene.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Members are destroyed in reverse order: the scene and its nodes go before the assets they use,
// and the loop before the clock it points to.
struct FigureTest : testing::Test {
    HandClock clock;
    FrameLoop loop{&clock};
    Assets assets;
    Scene scene;
};

// What battles and screens ask every figure of a kind for.
TEST_F(FigureTest, EveryFigureCanDoWhatItsKindHasTo) {
    int heroes = 0;
    for (const AssetLocation* location : assets.List("models")) {
        const auto model = assets.Get<FigureModel>(location->key);
        // Props have to offer idle, hit and die, while other models also need the clips for
        // walking and fighting.
        const bool isProp = location->key.starts_with("prop_") || location->key == "barrier";
        std::vector<const char*> clips = {"idle", "hit", "die"};
        if (!isProp) clips.insert(clips.end(), {"walk", "prepare", "attack", "finish", "ultimate", "victory"});
        if (location->key.starts_with("hero_")) clips.push_back("defeat");
        for (const char* clip : clips) EXPECT_TRUE(model->FindClip(clip)) << location->key << " " << clip;
        EXPECT_GT(model->bounds.height, 0.5f) << location->key;
        EXPECT_NEAR(model->bounds.y, 0, 0.15f) << location->key << " does not stand on the ground";
        heroes += location->key.starts_with("hero_") ? 1 : 0;
    }
    // Keeps the test from passing on an empty or half filled list, for which the loop above would
    // find little or nothing to complain about.
    EXPECT_GE(heroes, 24);
}

TEST_F(FigureTest, ModelsAndPicturesAreFoundByTheirKeys) {
    EXPECT_EQ(FindFigure("hero_archer_visual"), "hero_archer");
    EXPECT_EQ(FindFigure("hero_archer_shooter_visual_ui"), "hero_archer_shooter");
    EXPECT_EQ(FindFigure("slime_fire_visual"), "slime_fire");
    // An unknown variant falls back to the name without its last part, here slime. For hero_nobody
    // that would leave hero, which is no model, so the answer is empty.
    EXPECT_EQ(FindFigure("slime_plaid_visual"), "slime");
    EXPECT_EQ(FindFigure("hero_nobody_visual"), "");
    EXPECT_EQ(FindFigure("_visual"), "");
    for (const char* key : {"hero_archer_ui", "hero_archer_battle", "hero_archer_portrait", "slime_fire_ui"}) {
        EXPECT_TRUE(assets.Find("sprites", key)) << key;
    }
}

TEST_F(FigureTest, PlaysFadesAndRaisesEvents) {
    FigurePlayer player;
    player.SetModel(assets.Get<FigureModel>("hero_paladin"));
    std::vector<std::string> log;
    const Subscription events = player.Raised.Subscribe([&](const ClipEvent& event) { log.push_back(event.name); });
    const Vec2 rest = player.Point("hand");
    EXPECT_FALSE(player.Play("juggle"));
    player.PlayThen("attack", "walk");
    // Just after the change the new clip is still blended with the old pose, so the hand may
    // hardly have moved.
    player.Advance(0.01f);
    EXPECT_LT((player.Point("hand") - rest).Length(), 0.1f) << "the pose leaps";
    player.Advance(0.2f);
    EXPECT_THAT(log, IsEmpty());
    player.Advance(0.2f);
    // 0.21 s were too early and 0.41 s are enough, so the strike lies between them. At 0.71 s the
    // attack is over and walk has followed by itself.
    EXPECT_THAT(log, ElementsAre("Strike"));
    player.Advance(0.3f);
    EXPECT_EQ(player.Current()->id, NameId("walk"));
    player.SetSpeed(0);
    Mesh mesh;
    player.Build(mesh, 1, {}, Color());
    player.Advance(1);
    // Building made the mesh match the pose. At speed 0 a second changes nothing, so there is no
    // need to build again.
    EXPECT_FALSE(player.IsStale());
    EXPECT_GT(mesh.vertices.size(), 30u);
}

TEST_F(FigureTest, EyesAreOpenOrShut) {
    FigurePlayer player;
    player.SetModel(assets.Get<FigureModel>("hero_archer"));
    std::set<std::size_t> pieces;
    for (int i = 0; i < 400; ++i) {
        if (i == 250) player.Play("hit");
        player.Advance(0.009f);
        // A fresh mesh for each step, so that its size tells the pieces of this pose alone. Lids
        // that faded in would show as a vertex with an alpha below 255.
        Mesh mesh;
        player.Build(mesh, 1, {}, Color());
        pieces.insert(mesh.vertices.size());
        for (const Vertex& vertex : mesh.vertices) ASSERT_EQ(vertex.color.a, 255) << "in step " << i;
    }
    EXPECT_EQ(pieces.size(), 2u) << "lids come and go";
}

TEST_F(FigureTest, AnAnimatorMovesTheFigureOfItsNode) {
    Node& node = scene.AddNode();
    WorldFigure& figure = node.Add<WorldFigure>();
    figure.SetKey("slime_fire");
    Animator& animator = node.Add<Animator>();
    // This controller has no clips of its own: idle and attack are those of the figure's model.
    // The number behind a goal is the time of the blend.
    animator.SetController(AnimatorController::Read(
        R"({"parameters": {"Attack": "trigger"}, "states": {"Idle": {"clip": "idle"}, "Attack": {"clip": "attack"}},
            "rules": ["any: Attack -> Attack 0.1", "Attack: end -> Idle 0.1"]})",
        "enemy"));
    animator.SetTrigger("Attack");
    loop.RunFrame();
    EXPECT_EQ(figure.Player().Current()->id, NameId("attack"));
    EXPECT_NEAR(animator.ClipLength("Attack"), 0.45f, 1e-5f);
    clock.Advance(0.5);
    loop.RunFrame();
    // No time passes before this second frame. The first one carries the attack of 0.45 s past its
    // end, and by now the rule that waits for the end must have led to idle.
    loop.RunFrame();
    EXPECT_EQ(figure.Player().Current()->id, NameId("idle"));
}

TEST_F(FigureTest, DamagedFiguresAreRefused) {
    const std::string whole = ReadFile(assets.Find("models", "slime")->file.string()).value();
    EXPECT_NO_THROW(FigureModel::Read(whole, "slime"));
    std::string odd = whole;
    // The new word is as long as the old one, so the data behind it stays in place and just the
    // unknown word can be the reason for the refusal.
    odd.replace(odd.find("piece"), 5, "peace");
    for (const std::string& file : {std::string(), std::string("figure 2\ndata\n"), whole.substr(0, whole.size() / 2),
                                    whole.substr(0, whole.find("\ndata\n") + 50), odd}) {
        EXPECT_ANY_THROW(FigureModel::Read(file, "slime"));
    }
    WorldFigure& figure = scene.AddNode().Add<WorldFigure>();
    figure.SetKey("nobody");
    EXPECT_EQ(figure.Player().Model()->name, "hero_fallback");
    loop.RunFrame();
}

TEST_F(FigureTest, EveryEffectPlaysAndEnds) {
    ASSERT_GE(assets.List("effects").size(), 10u);
    for (const AssetLocation* location : assets.List("effects")) {
        WorldParticles& effect = scene.AddNode().Add<WorldParticles>();
        effect.SetEffect(assets.Get<EffectDesign>(location->key));
        effect.Play();
        std::size_t most = 0;
        for (int i = 0; i < 100; ++i) {
            clock.Advance(0.05);
            loop.RunFrame();
            std::size_t count = 0;
            for (const auto& system : effect.Systems()) count += system->Live().size();
            most = std::max(most, count);
            // Effects that loop need this to come to an end. After it 39 frames of 0.05 s remain,
            // so what is still in the air has 1.95 s to vanish.
            if (i == 60) effect.Stop();
        }
        EXPECT_GT(most, 0u) << location->key;
        EXPECT_FALSE(effect.IsPlaying()) << location->key;
        for (const auto& system : effect.Systems()) {
            EXPECT_NE(system->Picture()->texture, Texture::Missing())
                << location->key << " " << system->Design().sprite;
        }
    }
    EXPECT_ANY_THROW(EffectDesign::Read(R"({"emitters": [{"sparkles": 3}]})", "x"));
    EXPECT_ANY_THROW(EffectDesign::Read(R"({"emitters": [{"life": "1 2 3"}]})", "x"));
}

TEST_F(FigureTest, ParticlesComeByTheirRateAndCanBeSteered) {
    WorldParticles& effect = scene.AddNode().Add<WorldParticles>();
    effect.SetEffect(EffectDesign::Read(
        R"({"emitters": [{"rate": 10, "bursts": ["0 5", "0.9 5"], "loop": true, "delay": 0.5, "life": 100, "speed": 0, "limit": 40}]})",
        "x"));
    effect.Play();
    auto& live = effect.Systems()[0]->Live();
    const std::vector<std::pair<double, std::size_t>> steps = {{0.4, 0}, {0.2, 6}, {0.5, 11}, {0.45, 25}, {9, 40}};
    // Counted from the delay of 0.5 s: at 0.1 s the first burst and one by rate make 6, at 0.6 s
    // it is 5 + 6. At 1.05 s there are 10 by rate and three bursts of 5, since the loop has begun
    // again with its first one. Then the limit of 40 holds.
    for (const auto& [seconds, count] : steps) {
        clock.Advance(seconds);
        loop.RunFrame();
        EXPECT_EQ(live.size(), count) << "after " << seconds;
    }
    live.resize(1);
    // Live() hands out the system's own particles, so this changes the one that is flying. Stop()
    // ends the supply but not the movement: 2 s at speed 1 give x 2.
    live[0].velocity = {1, 0, 0};
    effect.Stop();
    clock.Advance(2);
    loop.RunFrame();
    EXPECT_NEAR(live[0].position.x, 2, 1e-5);
}

// On a screen a unit of an effect is hundreds of pixels long, and it has to come down there all the same.
TEST_F(FigureTest, LargeEffectsFallAsFastAsTheyFly) {
    const auto design = EffectDesign::Read(
        R"({"emitters": [{"bursts": ["0 1"], "speed": 1, "direction": 90, "gravity": "0 -1", "life": 9}]})", "x");
    for (const float size : {1.0f, 500.0f}) {
        WorldParticles& effect = scene.AddNode().Add<WorldParticles>();
        effect.Owner().SetScale({size, size, size});
        effect.SetEffect(design);
        effect.Play();
        // The particle is born in the first of eleven frames and then falls for ten steps of 0.2
        // s. Its speed goes from 1 to 1 - 2 = -1 in units of the effect, which is -500 at the
        // larger size.
        for (int i = 0; i < 11; ++i) {
            loop.RunFrame();
            clock.Advance(0.2);
        }
        EXPECT_NEAR(effect.Systems()[0]->Live().at(0).velocity.y / size, -1, 1e-3);
    }
}

TEST_F(FigureTest, WeakDevicesShowFewerParticlesButNeverNone) {
    WorldParticles& effect = scene.AddNode().Add<WorldParticles>();
    effect.SetEffect(EffectDesign::Read(R"({"emitters": [{"bursts": ["0 10"]}, {"bursts": ["0 1"]}]})", "x"));
    SetQualityLevel(-3);
    effect.Play();
    loop.RunFrame();
    SetQualityLevel(BestQuality);
    EXPECT_EQ(effect.Systems()[0]->Live().size(), 4u);
    // A lone particle is kept where ten are cut down to four.
    EXPECT_EQ(effect.Systems()[1]->Live().size(), 1u);
}

TEST_F(FigureTest, TheWeakestDevicesDrawTheNextPosesOfAllFiguresTogether) {
    std::array<Figure*, 2> figures{};
    for (Figure*& figure : figures) figure = &scene.AddNode().Add<Figure>();
    figures[0]->SetKey("slime");
    figures[1]->SetKey("hero_archer");
    DrawList list;
    const auto countNewPictures = [&](int frames) {
        int pictures = 0;
        for (int i = 0; i < frames; ++i) {
            const std::array before{figures[0]->Revision(), figures[1]->Revision()};
            clock.Advance(1.0 / 60);
            // Waiting here keeps the count from depending on how fast other threads get their work
            // done.
            WaitForWorkers(30);
            loop.RunFrame();
            const bool isNew = figures[0]->Revision() != before[0] || figures[1]->Revision() != before[1];
            pictures += isNew ? 1 : 0;
            for (Figure* figure : figures) figure->Draw(list, {});
        }
        return pictures;
    };
    countNewPictures(10);
    EXPECT_FALSE(list.Empty());
    EXPECT_EQ(countNewPictures(60), 60);
    SetQualityLevel(0);
    const int pictures = countNewPictures(60);
    SetQualityLevel(BestQuality);
    // One frame in six brings new poses. A frame counts once even if both figures changed, so
    // figures that took turns would give more than 10.
    EXPECT_EQ(pictures, 10);
}

// Every animation and timeline that ships can be read.
TEST_F(FigureTest, EveryAnimationFileIsSound) {
    for (const AssetLocation* location : assets.List("animations")) {
        // A file that fails does not end the loop, so one run names each broken key.
        EXPECT_NO_THROW(assets.Get<AnimatorController>(location->key)) << location->key;
    }
    for (const AssetLocation* location : assets.List("timelines")) {
        EXPECT_NO_THROW(assets.Get<TimelineScript>(location->key)) << location->key;
    }
}

}  // namespace
}  // namespace engine
