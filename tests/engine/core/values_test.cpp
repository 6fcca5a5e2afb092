/*
 * Pins down the edge cases of number conversion, text decoding and rotation, where C++ itself or
 * rounding would leave the result open.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "engine/core/geometry.h"
#include "engine/core/numbers.h"
#include "engine/core/utf8.h"

namespace engine {
namespace {

TEST(Numbers, ConversionsAreDefinedForEveryValue) {
    // The fraction is cut off first, so both values still fit. What doesn't fit, and NaN, becomes
    // the smallest integer; a plain cast would be undefined.
    EXPECT_EQ(ToInt32(-2147483648.9), INT32_MIN);
    EXPECT_EQ(ToInt32(2147483647.9), INT32_MAX);
    for (const double odd : {2147483648.0, -3e9, std::nan(""), static_cast<double>(INFINITY)}) {
        EXPECT_EQ(ToInt32(odd), INT32_MIN) << odd;
    }
    EXPECT_EQ(ToInt64(9.3e18), INT64_MIN);
    // Halves go to the even neighbour: 0.5 to 0, but 1.5 and 2.5 both to 2.
    const double halves[][2] = {{0.5, 0}, {1.5, 2}, {2.5, 2}, {-1.5, -2}, {2.4, 2}, {1e300, 1e300}};
    for (const auto& [value, rounded] : halves) EXPECT_EQ(RoundHalfToEven(value), rounded) << value;
}

TEST(Utf8, EveryByteStringCanBeReadAndWrongOnesAreKnown) {
    // A sequence that is cut short and an encoded surrogate yield one replacement character each,
    // the overlong C0 AF yields two.
    const struct {
        const char* bytes;
        bool valid;
        const char* shown;
    } cases[] = {
        {"né 漢 😀", true, "né 漢 😀"},        {"a\xFFz", false, "a\uFFFDz"},     {"cut \xE6\xBC", false, "cut \uFFFD"},
        {"\xC0\xAF", false, "\uFFFD\uFFFD"}, {"\xED\xA0\x80", false, "\uFFFD"},
    };
    for (const auto& [bytes, valid, shown] : cases) {
        EXPECT_EQ(IsUtf8(bytes), valid) << shown;
        EXPECT_EQ(ToValidUtf8(bytes), shown);
        EXPECT_EQ(FromCharacters(ToCharacters(bytes)), shown);
    }
    // Counts characters, not bytes: the emoji takes four bytes.
    EXPECT_EQ(FirstCharacters("😀é", 1), "😀");
}

TEST(Transform, RotationsAndInversesAgree) {
    const Quat turn = Quat::FromEuler({30, 180, 45});
    // A mirrored and uneven scale, so that an inverse which merely turns back would be noticed.
    const Transform placed = Transform::Of({1, 2, 3}, turn, {-1, 2, 0.5f});
    const Vec3 there = placed.Point({4, 5, 6});
    const Vec3 back = placed.Inverse().Point(there);
    EXPECT_LT((back - Vec3(4, 5, 6)).Length(), 1e-4f);
    const Vec3 angles = turn.ToEuler();
    EXPECT_LT((angles - Vec3(30, 180, 45)).Length(), 1e-3f);
    // A turn by 90 degrees around y takes forward to the right.
    EXPECT_LT((Quat::FromEuler({0, 90, 0}) * Vec3(0, 0, 1) - Vec3(1, 0, 0)).Length(), 1e-6f);
}

}  // namespace
}  // namespace engine
