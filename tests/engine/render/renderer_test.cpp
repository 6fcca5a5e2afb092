/*
 * Draws small scenes into a window of 64 by 64 pixels and reads the pixels back. A test fills a
 * draw list, has the renderer draw it between Begin and End, and compares single points of the
 * captured image with the colors it expects. Other tests look at the renderer's counters, which
 * tell how many draw calls and uploads a frame cost, or at whether a frame was drawn at all. The
 * shape of the phone's screen and the camera's arithmetic are checked without a renderer.
 */
#include "engine/render/renderer.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <memory>
#include <vector>

#include "engine/render/camera.h"
#include "engine/render/material.h"
#include "engine/render/window.h"
#include "tools/atlas/block_compression.h"

namespace engine {

// googletest finds this by the namespace of Color32, so it stands outside the unnamed one. Without
// int() the channels would be printed as characters.
void PrintTo(const Color32& c, std::ostream* out) {
    *out << int(c.r) << ',' << int(c.g) << ',' << int(c.b) << ',' << int(c.a);
}

namespace {

Mesh Square(float x, float y, float side, Color32 color = {}) {
    Mesh mesh;
    mesh.AddQuad({x, y, side, side}, {0, 0, 1, 1}, color);
    return mesh;
}

// Four pixels: red and green above, blue and a half transparent white below.
TextureRef FourColors() {
    Image image(2, 2);
    // Colors are stored multiplied by their alpha, so white at half strength is 128 in all four
    // channels.
    image.pixels = {255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 128, 128, 128, 128};
    return Texture::FromImage(image);
}

TEST(Window, AnyShapeHoldsAPhonesScreenInItsMiddle) {
    EXPECT_EQ(PhoneScreenIn({500, 1000}), (Rect{0, 0, 500, 1000}));
    // The screen is at least 9:16 wide: 1080 × 9 / 16 is 607.5, rounded to 608, and (1920 - 608) /
    // 2 leaves 656 on each side. In the next case the height ends at 7/3 of the width, 700 for
    // 300, with 150 above and below.
    EXPECT_EQ(PhoneScreenIn({1920, 1080}), (Rect{656, 0, 608, 1080}));
    EXPECT_EQ(PhoneScreenIn({300, 1000}), (Rect{0, 150, 300, 700}));
}

class RendererTest : public testing::Test {
protected:
    // Runs before the first fixture is built and thus before its window opens. The 0 keeps a
    // driver that is already set in the environment.
    static void SetUpTestSuite() { setenv("SDL_VIDEODRIVER", "offscreen", 0); }

    Window window_{"test", 64, 64};
    Renderer renderer_{window_};
    DrawList list_;

    // The list is not cleared here, so a second call draws the same content again.
    Image Draw() {
        renderer_.Begin(ViewOf({0, 0, 64, 64}), Color{0, 0, 0, 1});
        renderer_.Draw(list_);
        renderer_.End();
        return renderer_.Capture();
    }
    // y counts from the bottom, as everything that is drawn does.
    static Color32 At(const Image& image, int x, int y) {
        // Captured rows count from the top: in an image 64 high, y 4 is row 59.
        const std::uint8_t* pixel = image.At(x, image.height - 1 - y);
        return {pixel[0], pixel[1], pixel[2], pixel[3]};
    }
};

bool Near(Color32 a, Color32 b) {
    // Allows 8 steps in each channel for rounding on the way through the graphics card.
    return std::abs(a.r - b.r) < 9 && std::abs(a.g - b.g) < 9 && std::abs(a.b - b.b) < 9 && std::abs(a.a - b.a) < 9;
}

TEST_F(RendererTest, TexturesThatWereNotDrawnForLongMakeRoomAndComeBack) {
    constexpr int Side = 4096;  // three fill the budget
    const std::vector<std::uint8_t> white(std::size_t{Side} * Side * 4, 255);
    std::array<TextureRef, 4> textures;
    // The four textures share these pixels and are given no owner for them, so the vector has to
    // live until the last upload.
    for (TextureRef& texture : textures) texture = Texture::FromLevels(Side, Side, {white.data()}, nullptr, "");
    const auto uploadsFor = [&](double time, std::initializer_list<std::size_t> drawn) {
        renderer_.SetTime(time);
        renderer_.ResetCounters();
        list_.Clear();
        for (const std::size_t index : drawn) list_.Add(Square(0, 0, 8), {}, textures[index]);
        EXPECT_EQ(At(Draw(), 4, 4), Color32(255, 255, 255));
        return renderer_.GetCounters().texturesUploaded;
    };
    EXPECT_EQ(uploadsFor(0, {0, 1, 2}), 3);
    EXPECT_EQ(uploadsFor(60, {0, 2}), 0);
    // The fourth needs room, and texture 1 has not been drawn for 120 s, while 0 and 2 were needed
    // a minute ago. So 1 has to go, which the next two lines confirm.
    EXPECT_EQ(uploadsFor(120, {3}), 1);
    EXPECT_EQ(uploadsFor(121, {0, 2, 3}), 0);
    // Now the other three were drawn a second ago and none of them gives way. The budget is
    // exceeded for the moment, and the next line finds all four in place.
    EXPECT_EQ(uploadsFor(122, {1}), 1) << "it had made room";
    EXPECT_EQ(uploadsFor(123, {0, 1, 2, 3}), 0) << "what is in use stays";
}

TEST_F(RendererTest, AFrameIsDrawnOnlyWhenItLooksDifferent) {
    const TextureRef glyphs = Texture::Dynamic(2, 2, 4);
    // Filled anew each time, as the world's lists are.
    const auto hold = [&](float x, const Material* material = nullptr) {
        list_.Clear();
        list_.Add(Square(x, 0, 8, {255, 0, 0}), {}, {}, material);
        list_.Add(Square(32, 32, 8), {}, glyphs);
        renderer_.HoldFrame();
        renderer_.Begin(ViewOf({0, 0, 64, 64}), Color{0, 0, 0, 1});
        renderer_.Draw(list_);
        renderer_.End();
    };
    const auto frame = [&](float x, const Material* material = nullptr) {
        hold(x, material);
        return renderer_.DrawFrameIfChanged();
    };
    EXPECT_TRUE(frame(0));
    renderer_.ResetCounters();
    renderer_.SetTime(0.1);
    EXPECT_FALSE(frame(0));
    EXPECT_EQ(renderer_.GetCounters().drawCalls, 0);
    EXPECT_TRUE(frame(16)) << "moved";
    EXPECT_FALSE(frame(16));
    EXPECT_EQ(At(renderer_.Capture(), 20, 4), Color32(255, 0, 0));
    hold(16);
    // The frame held before is dropped undrawn. What counts is the difference from the last frame
    // that was shown: x 16 was on the screen already, x 24 below was not.
    renderer_.PutFrameOff();
    EXPECT_FALSE(frame(16)) << "nothing was missed";
    hold(24);
    renderer_.PutFrameOff();
    EXPECT_TRUE(frame(24)) << "put off";

    glyphs->Update(0, 0, Image(1, 1));
    EXPECT_TRUE(frame(16)) << "new pixels";
    renderer_.Invalidate();
    EXPECT_TRUE(frame(16)) << "uncovered";

    const Material band(Shader::Highlight);
    frame(16, &band);
    renderer_.SetTime(0.2);
    // The list is the same as before, but this material depends on the time, so the new time alone
    // calls for a new frame. With plain squares it did not.
    EXPECT_TRUE(frame(16, &band)) << "the band of light has wandered";
}

TEST_F(RendererTest, PicturesStandUprightAndBlend) {
    list_.Add(Square(0, 0, 64), {}, FourColors());
    const Image image = Draw();
    // The points lie near the corners, outside the centers of the four texels, where neighboring
    // colors do not mix in.
    EXPECT_EQ(At(image, 4, 60), Color32(255, 0, 0));
    EXPECT_EQ(At(image, 60, 60), Color32(0, 255, 0));
    EXPECT_EQ(At(image, 4, 4), Color32(0, 0, 255));
    EXPECT_PRED2(Near, At(image, 60, 4), Color32(128, 128, 128));
}

TEST_F(RendererTest, PackedPicturesLookLikeTheirOriginals) {
    // Areas with an outline between them, a gradient, and an edge that fades out.
    const auto pixels = std::make_shared<std::vector<std::uint8_t>>();
    for (int y = 0; y < 64; ++y) {
        for (int x = 0; x < 64; ++x) {
            std::array<int, 4> color{0, 0, 0, 255};
            if (y < 24)
                color = x + y < 40 ? std::array{224, 51, 76, 255} : std::array{92, 201, 74, 255};
            else if (y < 44)
                color = {4 * x, 255 - 3 * x, 40 + 3 * y, 255};
            else
                color = {std::max(0, 240 - 16 * (x % 16)), 0, 0, std::max(0, 240 - 16 * (x % 16))};
            // The outline is laid over the border of the two flat areas, five pixels wide in each
            // row.
            if (y < 24 && std::abs(x + y - 40) < 3) color = {42, 35, 72, 255};
            for (const int part : color) pixels->push_back(static_cast<std::uint8_t>(part));
        }
    }
    const auto blocks = std::make_shared<const std::vector<std::uint8_t>>(CompressBlocks(*pixels, 64, 64));
    // One byte is left for each pixel of four.
    ASSERT_EQ(blocks->size(), pixels->size() / 4);
    // The blocks are passed twice, as the data of the level and as the owner that keeps this data
    // alive.
    list_.Add(Square(0, 0, 64), {},
              Texture::FromLevels(64, 64, {blocks->data()}, blocks, "packed", TextureFormat::Blocks));
    const Image image = Draw();
    int sum = 0, most = 0;
    for (int y = 0; y < 64; ++y) {
        for (int x = 0; x < 64; ++x) {
            const Color32 shown = At(image, x, y);
            // Row y of the levels is compared with row y from below, as At counts. Alpha is left
            // out: over black the picture's stored colors are what should appear.
            const std::uint8_t* const original = &(*pixels)[static_cast<std::size_t>(y * 64 + x) * 4];
            for (const int off : {shown.r - original[0], shown.g - original[1], shown.b - original[2]}) {
                sum += std::abs(off);
                most = std::max(most, std::abs(off));
            }
        }
    }
    EXPECT_LT(sum / (64 * 64 * 3), 4);
    EXPECT_LT(most, 48);
}

TEST_F(RendererTest, MaterialsChangeColors) {
    struct Case {
        const char* material;
        Color32 expected;
    };
    const Color32 orange(200, 100, 50), below(0, 40, 0);
    // Lightness of the orange: 0.299 × 200 + 0.587 × 100 + 0.114 × 50.
    const Case cases[] = {{"normal", orange},
                          {"greyscale", {124, 124, 124}},
                          {"silhouette", {255, 255, 255}},
                          {"additive", {200, 140, 50}}};
    for (const Case& each : cases) {
        list_.Clear();
        list_.Add(Square(0, 0, 64, below), {});
        // The orange is opaque, so the green below matters just to the additive material: 40 + 100
        // = 140.
        list_.Add(Square(0, 0, 64, orange), {}, nullptr, Material::Named(each.material).get());
        EXPECT_PRED2(Near, At(Draw(), 32, 32), each.expected) << each.material;
    }
}

TEST_F(RendererTest, MaterialCopiesAreTheirOwn) {
    Material tinted(*Material::Named("normal"));
    const auto before = Material::Revision();
    EXPECT_TRUE(tinted.SetColor("_BaseColor", {1, 0, 0, 1}));
    // The revision is shared by all materials, so a change to any one can be noticed without
    // asking each. The named material that was copied keeps its color.
    EXPECT_NE(Material::Revision(), before);
    EXPECT_FALSE(tinted.SetFloat("_Width", 1));
    EXPECT_FALSE(tinted.HasProperty("_Unknown"));
    EXPECT_EQ(Material::Named("normal")->GetColor("_BaseColor"), Color());

    // Moves the picture by half: what was right is left.
    EXPECT_TRUE(tinted.SetTextureOffset("_MainTex", {0.5f, 0}));
    const TextureRef texture = FourColors();
    texture->SetWrap(TextureWrap::Repeat);
    list_.Add(Square(0, 0, 64), {}, texture, &tinted);
    const Image image = Draw();
    // The left quarter reads the texture at 0.25 + 0.5 = 0.75, which is green. The right one reads
    // at 1.25, which needs the repeating wrap to come back to the red at 0.25.
    EXPECT_PRED2(Near, At(image, 16, 48), Color32(0, 0, 0));  // the green, seen through red
    EXPECT_PRED2(Near, At(image, 48, 48), Color32(255, 0, 0));
}

TEST_F(RendererTest, ClipsMasksAndOrder) {
    const Color32 red(255, 0, 0), green(0, 255, 0), blue(0, 0, 255), black(0, 0, 0);
    // Added first but with the higher order, so it must end up above the green square.
    list_.SetOrder(5);
    list_.Add(Square(0, 0, 8, red), {});
    list_.SetOrder(1);
    list_.Add(Square(0, 0, 16, green), {});

    list_.PushClip({32, 0, 16, 16});
    // A clip narrows the one before it: together they leave x from 40 to 48 and y from 0 to 16.
    list_.PushClip({40, 0, 24, 64});
    list_.Add(Square(0, 0, 64, blue), {});
    list_.PopClip();
    list_.PopClip();

    // Two masks that overlap in the middle third.
    list_.PushMask(Square(0, 32, 20), {});
    list_.PushMask(Square(10, 32, 20), {});
    list_.Add(Square(0, 0, 64, red), {});
    list_.PopMask();
    list_.PopMask();
    // Lies outside both clips and masks, so it appears just if each of them was taken back.
    list_.Add(Square(50, 50, 14, blue), {});

    const Image image = Draw();
    EXPECT_EQ(At(image, 4, 4), red);
    EXPECT_EQ(At(image, 12, 12), green);
    EXPECT_EQ(At(image, 36, 8), black);
    EXPECT_EQ(At(image, 44, 8), blue);
    EXPECT_EQ(At(image, 44, 20), black);
    EXPECT_EQ(At(image, 5, 40), black);
    EXPECT_EQ(At(image, 15, 40), red);
    EXPECT_EQ(At(image, 25, 40), black);
    EXPECT_EQ(At(image, 60, 60), blue);
}

TEST_F(RendererTest, ATargetIsDrawnLikeAnyPicture) {
    const TextureRef target = Texture::Target(16, 16);
    DrawList inside;
    inside.Add(Square(0, 8, 8, {255, 0, 0}), {});
    list_.Add(Square(0, 0, 64), {}, target);

    renderer_.Begin(ViewOf({0, 0, 64, 64}), Color{0, 0, 1, 1});
    // A pass for a target may be opened within the window's pass. Its End returns to the window,
    // whose blue background must still be there for the list that follows.
    renderer_.Begin(ViewOf({0, 0, 16, 16}), Color{0, 0, 0, 0}, target);
    renderer_.Draw(inside);
    renderer_.End();
    renderer_.Draw(list_);
    renderer_.End();
    const Image image = renderer_.Capture();
    EXPECT_EQ(At(image, 8, 56), Color32(255, 0, 0));
    // This part of the target was cleared to full transparency and lets the blue through.
    EXPECT_EQ(At(image, 8, 8), Color32(0, 0, 255));
    EXPECT_EQ(At(renderer_.Capture(target), 2, 2), Color32(0, 0, 0, 0));
}

TEST_F(RendererTest, AScreenAtRestIsOneUploadAndOneCall) {
    const TextureRef sprites = FourColors(), letters = Texture::Dynamic(8, 8, 1);
    for (int i = 0; i < 900; ++i) {
        const Mesh mesh = Square(static_cast<float>(i % 20) * 3, static_cast<float>(i / 20) * 3, 2);
        // Plain squares, pictures and letters alternate, so a renderer that changed textures
        // between them would need hundreds of calls.
        list_.Add(mesh, {}, i % 5 ? sprites : nullptr);
        list_.AddField(mesh, {}, letters, {});
    }
    Draw();
    EXPECT_EQ(renderer_.GetCounters().drawCalls, 1);
    renderer_.ResetCounters();
    Draw();
    EXPECT_EQ(renderer_.GetCounters().drawCalls, 1);
    // The unchanged list is drawn from what was uploaded for the first frame.
    EXPECT_EQ(renderer_.GetCounters().listsUploaded, 0);
    EXPECT_EQ(renderer_.GetCounters().texturesUploaded, 0);
}

TEST(CameraTest, ScreenAndWorldAgree) {
    Camera camera;
    camera.position = {3, 20, -10};
    camera.rotation = Quat::FromEuler({60, 0, 0});
    camera.orthographicSize = 8;
    const Vec2 screen{1080, 1920};
    const Vec3 world(2, 0, 1);
    // The result keeps the depth as its third part. The way back needs it, since a pixel alone
    // stands for a whole line of points in the world.
    const Vec3 pixel = camera.WorldToScreen(world, screen);
    EXPECT_NEAR((camera.ScreenToWorld(pixel, screen) - world).Length(), 0, 1e-4f);
}

}  // namespace
}  // namespace engine
