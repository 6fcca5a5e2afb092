#include <gmock/gmock.h>

#include "engine/core/frame_loop.h"
#include "engine/render/draw_list.h"
#include "engine/scene/scene.h"
#include "engine/ui/picture.h"
#include "foundation/art/anim_event_proxy.h"
#include "foundation/art/material_controllers.h"
#include "foundation/art/transform_group.h"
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
    MeshTest() { engine::RectTransform::Of(node).SetSize({100, 60}); }

    Mesh Draw(engine::Graphic& graphic) {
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
    ASSERT_EQ(thin.vertices.size(), 34u);
    EXPECT_EQ(thin.indices.size(), 3u * 32);
    EXPECT_EQ(thin.Bounds(), (engine::Rect{-50, -30, 100, 60}));
    // The middle of the top left corner lies on the diagonal through the arc's centre.
    const Vec2 center{-40, 20};
    const Vec2 outer = thin.vertices[6].position.Xy() - center, inner = thin.vertices[7].position.Xy() - center;
    EXPECT_NEAR(outer.Length(), 10, 1e-4);
    EXPECT_NEAR(inner.Length(), 6, 1e-4);
    EXPECT_NEAR(outer.x, -outer.y, 1e-4);
    // It closes where it began, and the texture has run along it once.
    EXPECT_NEAR((thin.vertices[32].position - thin.vertices[0].position).Length(), 0, 1e-4);
    EXPECT_EQ(thin.vertices[0].uv0, (engine::Vec4{0, 0, 0, 0}));
    EXPECT_EQ(thin.vertices[33].uv0, (engine::Vec4{1, 1, 0, 0}));

    border.SetCornerRadius(5);
    border.SetBorderWidth(10);
    const Mesh wide = Draw(border);
    ASSERT_EQ(wide.vertices.size(), 42u);
    for (const std::size_t pair : {2u, 3u, 4u, 5u}) {
        EXPECT_EQ(wide.vertices[2 * pair + 1].position, engine::Vec3(-40, 20)) << pair;
    }
}

TEST_F(MeshTest, GradientsRunFromEndToEnd) {
    auto& picture = node.Add<engine::Picture>();
    auto& gradient = node.Add<CustomGradientEffect>();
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
        const std::uint8_t grey = vertex.position.x > 0 ? 150 : 50;
        EXPECT_EQ(vertex.color, Color32(grey, grey, grey));
    }
}

TEST_F(MeshTest, EffectsMoveCornersAndColors) {
    auto& picture = node.Add<engine::Picture>();
    engine::RectTransform::Of(node).SetPivot({0, 0});
    const std::vector<Vec2> plain = Places(Draw(picture));

    auto& cut = node.Add<ImageFillExtension>();
    cut.TopRightOffset = {-20, 500};
    const Mesh slanted = Draw(picture);
    for (const auto& vertex : slanted.vertices) {
        const bool moved = vertex.position.x == 80;
        EXPECT_EQ(moved, vertex.position.y == 60 && vertex.position.x > 0);
        if (moved) {
            EXPECT_NEAR(vertex.uv0.x, 0.8f, 1e-6);
        }
    }
    cut.SetEnabled(false);

    // A mirror about the rectangle's middle gives the same four corners in another order.
    auto& flip = node.Add<FlipEffect>();
    flip.Horizontal = flip.Vertical = true;
    const std::vector<Vec2> flipped = Places(Draw(picture));
    EXPECT_THAT(flipped, testing::UnorderedElementsAreArray(plain));
    EXPECT_NE(flipped[0], plain[0]);

    node.Add<GradientEffectAlpha>().SetColors(10, 20, 30, 40);
    picture.SetColor({1, 0, 0, 1});
    for (const auto& vertex : Draw(picture).vertices) {
        const bool right = vertex.position.x > 50, top = vertex.position.y > 30;
        EXPECT_EQ(vertex.color, Color32(255, 0, 0, top ? (right ? 20 : 10) : (right ? 40 : 30)));
    }
}

TEST_F(MeshTest, SmartTextsHideWithoutText) {
    auto& label = node.Add<SmartText>();
    label.SetText("no_such_key {0}");
    EXPECT_EQ(label.Text(), "no_such_key {0}");
    label.SetParams(7);
    EXPECT_EQ(label.Text(), "no_such_key 7");
    label.SetPreprocess(LocalizationPreprocess::AllUpperCase);
    EXPECT_EQ(label.Text(), "NO_SUCH_KEY 7");
    label.SetText("");
    EXPECT_FALSE(node.ActiveSelf());
    label.SetPlayerText("{0} <b>");
    EXPECT_TRUE(node.ActiveSelf());
    label.SetParams(8);
    EXPECT_EQ(label.Text(), "{0} <b>");
}

TEST_F(MeshTest, RectanglesAreMeasuredInTheInterfacesSpace) {
    auto& box = engine::RectTransform::Of(node);
    node.SetScale({2, 2, 1});
    node.SetPosition({10, 20, 5});
    box.SetPivot({0, 0});
    const engine::Vec3 corner = node.WorldPosition();
    EXPECT_EQ(UIUtils::GetSize(box), (Vec2{200, 120}));
    EXPECT_EQ(UIUtils::GetCenter(box), corner + engine::Vec3(100, 60));
    UIUtils::SetRight(box, 12);
    EXPECT_EQ(box.OffsetMax().x, -12);
}

TEST_F(MeshTest, ArtComponentsFollowTheirValues) {
    int calls = 0;
    auto& proxy = node.Add<AnimEventProxy>();
    const auto first = proxy.On(2).Subscribe([&] { ++calls; });
    proxy.AnimEvent(2);
    proxy.AnimEvent(3);
    EXPECT_EQ(calls, 1);

    engine::Node& follower = scene.AddNode();
    follower.SetPosition({7, 0, 0});
    node.Add<TransformGroup>().Group.emplace_back(&follower);
    node.SetScale({3, 3, 3});
    auto& controller = node.Add<MaterialPropertyController>();
    controller.TargetMaterial = std::make_shared<engine::Material>(engine::Shader::Highlight);
    controller.MaterialProperty = "_Width";
    controller.PropertyValue = 0.7f;
    loop.RunFrame();
    EXPECT_EQ(follower.Scale().x, 3);
    EXPECT_EQ(follower.Position().x, 7);
    EXPECT_EQ(controller.TargetMaterial->Float("_Width"), 0.7f);
}

}  // namespace
}  // namespace foundation
