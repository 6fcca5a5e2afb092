/*
 * Builds meshes for sliced and filled sprites and judges them by area, corner vertices and bounds,
 * then sends an image through the PNG encoder and back. Area reduces a mesh to one number, so the
 * fill tests hold however the triangles are cut. The append functions add to the mesh they are
 * given, so a test either clears it first or counts on what is already there.
 */
#include "engine/render/sprite.h"

#include <gtest/gtest.h>

#include <cmath>

namespace engine {
namespace {

// Takes half the cross product of each triangle, without its sign, so the winding does not matter
// and triangles that overlap count twice. The indices must come in threes.
float Area(const Mesh& mesh) {
    float area = 0;
    for (std::size_t i = 0; i < mesh.indices.size(); i += 3) {
        const Vec3 a = mesh.vertices[mesh.indices[i]].position, b = mesh.vertices[mesh.indices[i + 1]].position,
                   c = mesh.vertices[mesh.indices[i + 2]].position;
        area += std::abs(Cross(b - a, c - a).z) / 2;
    }
    return area;
}

TEST(SpriteTest, NineSlicesKeepTheirCornersUnlessThereIsNoRoom) {
    Sprite sprite;
    sprite.size = {30, 30};
    sprite.border = {10, 10, 10, 10};
    Mesh mesh;
    AppendSliced(mesh, sprite, {0, 0, 100, 50}, {});
    // Nine quads with four vertices each.
    EXPECT_EQ(mesh.vertices.size(), 36u);
    EXPECT_FLOAT_EQ(Area(mesh), 5000);
    EXPECT_EQ(mesh.vertices[2].position, Vec3(10, 10));
    // The corner ends at 10 of 100 in the mesh but at 10 of 30 in the sprite, so the texture
    // coordinate is a third.
    EXPECT_NEAR(mesh.vertices[2].uv0.x, 1.0f / 3, 1e-6f);

    mesh.Clear();
    AppendSliced(mesh, sprite, {0, 0, 100, 10}, {});
    EXPECT_FLOAT_EQ(Area(mesh), 1000);
    EXPECT_FLOAT_EQ(mesh.Bounds().height, 10);
    // Borders of 10 and 10 do not fit into a height of 10, so each shrinks to 5.
    EXPECT_FLOAT_EQ(mesh.vertices[2].position.y, 5);
}

TEST(SpriteTest, FillsShowTheirShare) {
    using enum FillMethod;
    const Sprite sprite;
    for (const FillMethod method : {Horizontal, Vertical, Radial90, Radial180, Radial360})
        for (int origin = 0; origin < 4; ++origin)
            for (const bool clockwise : {true, false}) {
                // A half of each is a half of the square; the two directions meet without overlap.
                Mesh half, rest;
                AppendFilled(half, sprite, {0, 0, 10, 10}, {}, method, 0.5f, origin, clockwise);
                EXPECT_NEAR(Area(half), 50, 1e-3f) << int(method) << origin;
                // Adds to the 50 already in the mesh, which is taken off again below. A radial
                // share is one of angle, not of area, so only the sum with the opposite direction
                // is known: together they fill the square of 100.
                AppendFilled(half, sprite, {0, 0, 10, 10}, {}, method, 0.3f, origin, clockwise);
                AppendFilled(rest, sprite, {0, 0, 10, 10}, {}, method, 0.7f, origin, !clockwise);
                if (method > Vertical) {
                    EXPECT_NEAR(Area(half) - 50 + Area(rest), 100, 1e-3f) << int(method) << origin;
                }
            }

    // A clock's hand begins at the origin, here the top, and goes right.
    Mesh quarter;
    AppendFilled(quarter, sprite, {0, 0, 10, 10}, {}, Radial360, 0.25f, 2);
    // With y going up, the first quarter from the top is the upper right one, from (5, 5) to (10,
    // 10).
    EXPECT_NEAR((quarter.Bounds().Min() - Vec2{5, 5}).Length(), 0, 1e-4f);
    EXPECT_NEAR((quarter.Bounds().Max() - Vec2{10, 10}).Length(), 0, 1e-4f);
}

TEST(ImageTest, PngKeepsPixelsAndNamesBrokenFiles) {
    Image image(3, 2);
    for (std::size_t i = 0; i < image.pixels.size(); ++i) image.pixels[i] = i % 4 == 3 ? 255 : std::uint8_t(i * 9);
    std::vector<std::uint8_t> data = EncodePng(image);
    EXPECT_EQ(DecodePng(data, "x.png").pixels, image.pixels);

    // Nothing at all, less than the eight bytes of the PNG signature, and a file that stops
    // halfway.
    for (const std::size_t length : {std::size_t{0}, std::size_t{7}, data.size() / 2}) {
        const std::span<const std::uint8_t> part(data.data(), length);
        try {
            DecodePng(part, "x.png");
            ADD_FAILURE() << length;
        } catch (const ImageError& error) {
            EXPECT_TRUE(std::string(error.what()).starts_with("x.png: ")) << error.what();
        }
    }
}

}  // namespace
}  // namespace engine
