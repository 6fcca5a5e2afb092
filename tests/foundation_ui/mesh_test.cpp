/*
 * Checks the game's own graphics and components by the geometry, texts and light they produce,
 * without a window. Most tests add components to one node of 100 by 60 and draw it through a
 * helper that catches the finished mesh, then compare corners, texture coordinates and colours.
 * Effects change the mesh one after another in the order they were added, so what a test adds
 * first affects everything after it. Other tests move a hand clock and run frames where a
 * component works over time. Texts and world lighting are shared by the whole process and must be
 * left as they were found.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "engine/motion/particles.h"
#include "engine/motion/timeline.h"
#include "engine/render/draw_list.h"
#include "engine/scene/scene.h"
#include "engine/ui/picture.h"
#include "engine/world/light.h"
#include "engine/world/world.h"
#include "foundation/art/anim_event_proxy.h"
#include "foundation/art/duration_controller.h"
#include "foundation/art/lights.h"
#include "foundation/art/material_controllers.h"
#include "foundation/art/transform_group.h"
#include "foundation/localization/localization_manager.h"
#include "foundation/ui/mesh_effects.h"
#include "foundation/ui/smart_text.h"
#include "foundation/ui/ui_border.h"
#include "foundation/ui/ui_utils.h"

namespace foundation {
namespace {

using engine::Color32;
using engine::Mesh;
using engine::Vec2;

// Copies what the graphic and the effects before it have made.
class Capture final : public engine::MeshEffect {
public:
    Mesh Seen;
    void Modify(Mesh& mesh) override { Seen = mesh; }
};

struct MeshTest : testing::Test {
    // With the pivot in the middle this reaches from -50 to 50 and from -30 to 30.
    MeshTest() { engine::RectTransform::Of(node).SetSize({100, 60}); }

    Mesh Draw(engine::Graphic& graphic) {
        // Each drawing adds a new capture at the end, so it sees every effect added so far. Those
        // of earlier drawings stay on the node but only copy.
        auto& capture = node.Add<Capture>();
        engine::DrawList list;
        graphic.Draw(list, {});
        return capture.Seen;
    }
    std::vector<Vec2> Places(const Mesh& mesh) {
        std::vector<Vec2> places;
        for (const auto& vertex : mesh.vertices) places.push_back(vertex.position.Xy());
        return places;
    }

    engine::HandClock clock;
    engine::FrameLoop loop{&clock};
    engine::Scene scene;
    engine::Node& node = scene.AddNode();
};

TEST_F(MeshTest, ABorderRunsOnceAroundItsRectangle) {
    auto& border = node.Add<UIBorder>();
    border.SetCornerRadius(10);
    border.SetBorderWidth(4);
    const Mesh thin = Draw(border);
    // Seventeen pairs of an outer and an inner corner, outer ones at even places. Between them lie
    // sixteen pieces of two triangles each, hence 32 triangles.
    ASSERT_EQ(thin.vertices.size(), 34u);
    EXPECT_EQ(thin.indices.size(), 3u * 32);
    EXPECT_EQ(thin.Bounds(), (engine::Rect{-50, -30, 100, 60}));
    // The middle of the top left corner lies on the diagonal through the arc's centre.
    const Vec2 center{-40, 20};
    // Corners 6 and 7 are one such pair. The outer one lies on the corner radius of 10, the inner
    // one closer by the border's width: 10 - 4 = 6.
    const Vec2 outer = thin.vertices[6].position.Xy() - center, inner = thin.vertices[7].position.Xy() - center;
    EXPECT_NEAR(outer.Length(), 10, 1e-4);
    EXPECT_NEAR(inner.Length(), 6, 1e-4);
    // Up and to the left by the same amount, which is the diagonal.
    EXPECT_NEAR(outer.x, -outer.y, 1e-4);
    // It closes where it began, and the texture has run along it once.
    EXPECT_NEAR((thin.vertices[32].position - thin.vertices[0].position).Length(), 0, 1e-4);
    EXPECT_EQ(thin.vertices[0].uv0, (engine::Vec4{0, 0, 0, 0}));
    // The last pair lies where the first does but can't be shared with it, since its texture
    // coordinate is 1 and not 0.
    EXPECT_EQ(thin.vertices[33].uv0, (engine::Vec4{1, 1, 0, 0}));

    border.SetCornerRadius(5);
    border.SetBorderWidth(10);
    const Mesh wide = Draw(border);
    ASSERT_EQ(wide.vertices.size(), 42u);
    // A border wider than its corner radius leaves no inner arc. The inner corners of these pairs
    // all fall on one point, ten inwards from both sides: -50 + 10 and 30 - 10.
    for (const std::size_t pair : {2u, 3u, 4u, 5u}) {
        EXPECT_EQ(wide.vertices[2 * pair + 1].position, engine::Vec3(-40, 20)) << pair;
    }
}

TEST_F(MeshTest, GradientsRunFromEndToEnd) {
    auto& picture = node.Add<engine::Picture>();
    auto& gradient = node.Add<CustomGradientEffect>();
    // Shifts the gradient by half its length, so the upper edge gets only the middle grey, 127,
    // and the lower edge stays black.
    gradient.Offset = 0.5f;
    const Mesh vertical = Draw(picture);
    for (const auto& vertex : vertical.vertices) {
        const std::uint8_t grey = vertex.position.y > 0 ? 127 : 0;
        EXPECT_EQ(vertex.color, Color32(grey, grey, grey));
    }

    // Half a second later the band has moved by a quarter.
    gradient.GradientType = CustomGradientEffect::Type::Horizontal;
    gradient.Offset = 0;
    gradient.AnimateColor = true;
    gradient.SetColors({0, 0, 0}, {200, 200, 200});
    clock.Advance(0.5);
    loop.RunFrame();
    for (const auto& vertex : Draw(picture).vertices) {
        // A quarter of 200 is 50 on the left, and on the right the colour is a quarter short of
        // the end, 150.
        const std::uint8_t grey = vertex.position.x > 0 ? 150 : 50;
        EXPECT_EQ(vertex.color, Color32(grey, grey, grey));
    }

    // It turns back at the end, also when a long frame has taken it far beyond and short ones follow.
    Mesh mesh = vertical;
    const auto pass = [&](double seconds) {
        clock.Advance(seconds);
        loop.RunFrame();
        // Calls the effect directly, so it takes part in each frame without a drawing.
        gradient.Modify(mesh);
    };
    for (int i = 0; i < 8; ++i) pass(0.2);
    // The shift grows by half in a second. From 0.25, eight long frames take it to 1.05, beyond
    // the end, and fifty short ones bring it back by 0.5 to 0.55; of 200 that is 110. A turn
    // repeated in each short frame would leave it stuck near the end.
    for (int i = 0; i < 50; ++i) pass(0.02);
    const auto left = std::ranges::min_element(mesh.vertices, {}, [](const auto& vertex) { return vertex.position.x; });
    EXPECT_NEAR(left->color.r, 110, 3);
}

TEST_F(MeshTest, EffectsMoveCornersAndColors) {
    auto& picture = node.Add<engine::Picture>();
    // Puts the rectangle's lower left corner at the origin, so corners lie at 0 or 100 and at 0 or
    // 60.
    engine::RectTransform::Of(node).SetPivot({0, 0});
    const std::vector<Vec2> plain = Places(Draw(picture));

    auto& cut = node.Add<ImageFillExtension>();
    // Moves one corner: 20 to the left, to 80, while the 500 upwards is cut off at the rectangle's
    // edge.
    cut.TopRightOffset = {-20, 500};
    const Mesh slanted = Draw(picture);
    for (const auto& vertex : slanted.vertices) {
        const bool moved = vertex.position.x == 80;
        EXPECT_EQ(moved, vertex.position.y == 60 && vertex.position.x > 0);
        if (moved) {
            // The texture coordinate follows the corner, 80 of 100, so the picture is cut and not
            // squeezed.
            EXPECT_NEAR(vertex.uv0.x, 0.8f, 1e-6);
        }
    }
    // Switched off, or the missing corner would upset the comparison with the plain rectangle.
    cut.SetEnabled(false);

    // A mirror about the rectangle's middle gives the same four corners in another order.
    auto& flip = node.Add<FlipEffect>();
    flip.Horizontal = flip.Vertical = true;
    const std::vector<Vec2> flipped = Places(Draw(picture));
    EXPECT_THAT(flipped, testing::UnorderedElementsAreArray(plain));
    // The same set of places alone would also fit an effect that does nothing, so the first corner
    // must have moved.
    EXPECT_NE(flipped[0], plain[0]);

    node.Add<GradientEffectAlpha>().SetColors(10, 20, 30, 40);
    picture.SetColor({1, 0, 0, 1});
    for (const auto& vertex : Draw(picture).vertices) {
        const bool right = vertex.position.x > 50, top = vertex.position.y > 30;
        // The four values go to top left, top right, bottom left and bottom right. Only the alpha
        // changes, and the picture's red stays.
        EXPECT_EQ(vertex.color, Color32(255, 0, 0, top ? (right ? 20 : 10) : (right ? 40 : 30)));
    }
}

TEST_F(MeshTest, SmartTextsHideWithoutText) {
    auto& label = node.Add<SmartText>();
    // A key without a translation is shown as it is, and still takes parameters and capitals like
    // a real text.
    label.SetKey("no_such_key {0}");
    EXPECT_EQ(label.Text(), "no_such_key {0}");
    label.SetParams(7);
    EXPECT_EQ(label.Text(), "no_such_key 7");
    label.SetPreprocess(LocalizationPreprocess::AllUpperCase);
    EXPECT_EQ(label.Text(), "NO_SUCH_KEY 7");
    // An empty text switches the whole node off, and the next one that isn't empty switches it on
    // again.
    label.SetText("");
    EXPECT_FALSE(node.ActiveSelf());
    label.SetPlayerText("{0} <b>");
    EXPECT_TRUE(node.ActiveSelf());
    label.SetParams(8);
    // A player's own text is neither filled nor put in capitals, though both were asked for, so
    // braces in a name can do no harm to the label.
    EXPECT_EQ(label.Text(), "{0} <b>");
    label.SetKey("");
    EXPECT_FALSE(node.ActiveSelf());
    // What a screen has hidden stays so.
    label.SetText("Now");
    // Hiding by hand outweighs the text: the next one is taken but doesn't bring the label back
    // until it is made visible again.
    label.SetVisible(false);
    label.SetText("Later");
    EXPECT_FALSE(node.ActiveSelf());
    label.SetVisible(true);
    EXPECT_TRUE(node.ActiveSelf());
}

TEST_F(MeshTest, OnlyKeysAreLookedUp) {
    engine::TemporaryDevice device;
    // The texts arrive over several frames, and looking up a key before the task is done would not
    // find them.
    const engine::Task<> texts = LocalizationManager::Initialize();
    while (!texts.IsDone()) loop.RunFrame();
    auto& label = node.Add<SmartText>();
    label.SetKey("stage_n", 7);
    EXPECT_EQ(label.Text(), "Stage 7");
    // What a player wrote may be in it: a word that is a key too, or braces.
    label.SetText("stage_n");
    // The same word was a key just above, but SetText must not look it up.
    EXPECT_EQ(label.Text(), "stage_n");
    label.SetText("{0}");
    label.SetPreprocess(LocalizationPreprocess::AllUpperCase);
    EXPECT_EQ(label.Text(), "{0}");
    // The loaded texts are static, so they are dropped before another test runs.
    LocalizationManager::Reset();
}

TEST_F(MeshTest, RectanglesAreMeasuredInTheInterfacesSpace) {
    auto& box = engine::RectTransform::Of(node);
    // At double scale the 100 by 60 rectangle measures 200 by 120. With the pivot in its lower
    // left corner, the centre is half of that away from the node's position.
    node.SetScale({2, 2, 1});
    node.SetPosition({10, 20, 5});
    box.SetPivot({0, 0});
    const engine::Vec3 corner = node.WorldPosition();
    EXPECT_EQ(UIUtils::GetSize(box), (Vec2{200, 120}));
    EXPECT_EQ(UIUtils::GetCenter(box), corner + engine::Vec3(100, 60));
    UIUtils::SetRight(box, 12);
    // The distance from the right edge counts inwards, so the offset is negative.
    EXPECT_EQ(box.OffsetMax().x, -12);
}

TEST_F(MeshTest, ArtComponentsFollowTheirValues) {
    int calls = 0;
    auto& proxy = node.Add<AnimEventProxy>();
    const auto first = proxy.On(2).Subscribe([&] { ++calls; });
    proxy.AnimEvent(2);
    // Nobody subscribed to this number, so the count must stay at one.
    proxy.AnimEvent(3);
    EXPECT_EQ(calls, 1);

    engine::Node& follower = scene.AddNode();
    follower.SetPosition({7, 0, 0});
    // The group passes on the node's scale but not its position: the follower grows to 3 and stays
    // at 7.
    node.Add<TransformGroup>().Group.emplace_back(&follower);
    node.SetScale({3, 3, 3});
    auto& controller = node.Add<MaterialPropertyController>();
    controller.TargetMaterial = std::make_shared<engine::Material>(engine::Shader::Highlight);
    controller.MaterialProperty = "_Width";
    controller.PropertyValue = 0.7f;
    // One frame is enough for both the group and the controller to pass their values on.
    loop.RunFrame();
    EXPECT_EQ(follower.Scale().x, 3);
    EXPECT_EQ(follower.Position().x, 7);
    EXPECT_EQ(controller.TargetMaterial->Float("_Width"), 0.7f);
}

TEST_F(MeshTest, ViewsAndTimelinesLightTheWorld) {
    engine::Node& lamp = scene.AddNode();
    // The tag marks the lamp whose light counts for the world, and its intensity of a half gives
    // the grey expected below.
    lamp.SetTag("MainLight");
    lamp.Add<engine::Light>().SetIntensity(0.5f);
    const engine::Color before = engine::World::Lighting();
    EXPECT_EQ(before, (engine::Color{0.5f, 0.5f, 0.5f}));

    engine::Node& view = scene.AddNode();
    // Kept inactive while its values are set, so that switching it on applies them all together.
    view.SetActive(false);
    auto& light = view.Add<ViewLight>();
    light.ApplyDirectionalLight = light.ApplyAmbient = true;
    light.DirectionalColor = {1, 0.5f, 0};
    light.AmbientColor = {0.5f, 1, 1};
    view.SetActive(true);
    // Directional and ambient colour are multiplied channel by channel: 1 by 0.5, 0.5 by 1, and 0
    // by 1.
    EXPECT_EQ(engine::World::Lighting(), (engine::Color{0.5f, 0.5f, 0}));

    // Starts inactive, so its blue light has no effect until the timeline switches the node on.
    engine::Node& evening = view.AddChild("Evening");
    evening.SetActive(false);
    evening.Add<LightControl>().LightColor = {0, 0, 1};
    auto& timeline = view.Add<engine::Timeline>();
    timeline.SetScript(engine::TimelineScript::Read(
        R"({"tracks": {"Light": {"tracks": {"Evening.active": "0 0, 0.1 0, 0.11 1, 1 1"}}}})"));
    timeline.Play();
    // Starting the timeline must not change the light yet, as the node is switched on only after
    // 0.1 seconds.
    EXPECT_EQ(engine::World::Lighting().r, 0.5f);
    clock.Advance(0.2);
    loop.RunFrame();
    // At 0.2 seconds the script has switched the node on, and its light replaces the view's own
    // directional colour.
    EXPECT_EQ(engine::World::Lighting(), (engine::Color{0, 0, 1}));

    view.Destroy();
    loop.RunFrame();
    // With the view gone the lamp's light must be back, both the timeline's change and the view's
    // being undone.
    EXPECT_EQ(engine::World::Lighting(), before);
}

TEST_F(MeshTest, EffectsLastAsLongAsTheirControllerSays) {
    auto& effect = node.Add<engine::Particles>();
    effect.SetEffect(engine::EffectDesign::Read(R"({"emitters": [{"duration": 1, "life": "1 2"}]})", "sparks"));
    effect.SetSpeed(2);
    effect.Play();
    auto& controller = node.Add<DurationController>();
    // The same effect stands in both lists, so one call changes both how long it runs and how long
    // its particles live.
    controller.LifetimeParticles.emplace_back(&node);
    controller.DurationParticles.emplace_back(&node);
    controller.SetDuration(3, 0.5f);
    // It was playing before, so setting the duration also stops it.
    EXPECT_FALSE(effect.IsPlaying());
    // At double speed a design of six seconds runs for the three that were asked for. The
    // particles' life is set to 0.5 as given, without this factor.
    EXPECT_EQ(effect.Duration(), 6);
    EXPECT_EQ(effect.Systems()[0]->Design().life.high, 0.5f);
}

}  // namespace
}  // namespace foundation
