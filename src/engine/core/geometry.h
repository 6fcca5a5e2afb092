/*
 * Value types for positions, rotations, areas and colours, small enough to pass by copy. A
 * rotation and a scale become a Transform, which then carries points and directions from an inner
 * space to an outer one; colours are calculated as floats and packed into bytes at the end.
 * Comparisons are exact, member by member, so results of different calculations may differ in the
 * last digit.
 */
#pragma once

#include <cstdint>

namespace engine {

struct Vec2 {
    float x = 0, y = 0;

    constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    // Products and quotients of two vectors go component by component; Dot and Cross are the
    // geometric ones.
    constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vec2 operator/(Vec2 o) const { return {x / o.x, y / o.y}; }
    constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vec2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    constexpr bool operator==(const Vec2&) const = default;
    float Length() const;
};

struct Vec3 {
    float x = 0, y = 0, z = 0;

    constexpr Vec3() = default;
    // The z may be left out, so {x, y} lies in the plane z = 0. A Vec2 has to be converted
    // explicitly.
    constexpr Vec3(float vx, float vy, float vz = 0) : x(vx), y(vy), z(vz) {}
    constexpr explicit Vec3(Vec2 v, float vz = 0) : x(v.x), y(v.y), z(vz) {}
    constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vec3 operator*(Vec3 o) const { return {x * o.x, y * o.y, z * o.z}; }
    constexpr Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vec3 operator/(float f) const { return {x / f, y / f, z / f}; }
    constexpr Vec3 operator-() const { return {-x, -y, -z}; }
    constexpr Vec3& operator+=(Vec3 o) { return *this = *this + o; }
    constexpr Vec3& operator-=(Vec3 o) { return *this = *this - o; }
    constexpr bool operator==(const Vec3&) const = default;
    constexpr Vec2 Xy() const { return {x, y}; }
    float Length() const;
    Vec3 Normalized() const;
};

constexpr float Dot(Vec2 a, Vec2 b) {
    return a.x * b.x + a.y * b.y;
}
constexpr float Dot(Vec3 a, Vec3 b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
// At right angles to both, and the order counts: x cross y gives z, y cross x gives -z.
constexpr Vec3 Cross(Vec3 a, Vec3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

// A rotation. Angles are in degrees and apply in the order z, x, y.
struct Quat {
    // The default is no rotation. The four numbers have to keep a length of 1: rotating and
    // inverting rely on it without checking.
    float x = 0, y = 0, z = 0, w = 1;

    static Quat FromEuler(Vec3 degrees);
    static Quat AroundAxis(Vec3 axis, float degrees);
    // Each angle in 0..360.
    Vec3 ToEuler() const;
    // Flipping the axis undoes the turn. This is the inverse for unit length only, as there is no
    // division by the squared length.
    Quat Inverse() const { return {-x, -y, -z, w}; }
    // The right-hand rotation applies first.
    Quat operator*(Quat o) const;
    Vec3 operator*(Vec3 v) const;
    // Compares the numbers, not the rotations: q and -q turn alike, yet are unequal.
    constexpr bool operator==(const Quat&) const = default;
};
// The shorter way from one rotation to another.
Quat Slerp(Quat from, Quat to, float t);

// An affine transform: three columns for the axes, one for the position.
struct Transform {
    // The default changes nothing. The length of an axis is the scale along it.
    Vec3 xAxis{1, 0, 0}, yAxis{0, 1, 0}, zAxis{0, 0, 1}, position;

    // Scales first, then rotates, then moves.
    static Transform Of(Vec3 position, Quat rotation, Vec3 scale);
    // Leaves the position out, as offsets and axes need; Point adds it for places. With position
    // (5, 0, 0) and default axes, (1, 0, 0) stays itself as a direction and becomes (6, 0, 0) as a
    // point.
    constexpr Vec3 Direction(Vec3 v) const { return xAxis * v.x + yAxis * v.y + zAxis * v.z; }
    constexpr Vec3 Point(Vec3 v) const { return Direction(v) + position; }
    // The inner transform applies first: (a * b).Point(v) is a.Point(b.Point(v)), apart from
    // rounding.
    Transform operator*(const Transform& inner) const;
    // Axes of length 0 stay 0.
    Transform Inverse() const;
    constexpr bool operator==(const Transform&) const = default;
};

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    constexpr Vec2 Min() const { return {x, y}; }
    constexpr Vec2 Max() const { return {x + width, y + height}; }
    constexpr Vec2 Size() const { return {width, height}; }
    constexpr Vec2 Center() const { return {x + width / 2, y + height / 2}; }
    // The left and top edges belong to the rectangle, the right and bottom ones don't, so a point
    // on the border of two neighbours lies in one of them.
    constexpr bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
    constexpr bool Overlaps(const Rect& o) const {
        // Strict comparisons: rectangles that merely share an edge don't overlap.
        return o.x < x + width && x < o.x + o.width && o.y < y + height && y < o.y + o.height;
    }
    // What both cover; no size if they don't overlap.
    Rect Intersection(const Rect& other) const;
    constexpr bool operator==(const Rect&) const = default;
};

struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr bool operator==(const Color&) const = default;
    static constexpr Color FromHex(std::uint32_t rgb, float alpha = 1) {
        // Red is in bits 16 to 23, green in 8 to 15, blue in 0 to 7; higher bits are ignored.
        // 0xFF8000 gives 1, 128 / 255 and 0.
        return {static_cast<float>(rgb >> 16 & 255) / 255, static_cast<float>(rgb >> 8 & 255) / 255,
                static_cast<float>(rgb & 255) / 255, alpha};
    }
};

// A colour as vertices carry it.
struct Color32 {
    std::uint8_t r = 255, g = 255, b = 255, a = 255;

    constexpr Color32() = default;
    constexpr Color32(std::uint8_t red, std::uint8_t green, std::uint8_t blue, std::uint8_t alpha = 255)
        : r(red), g(green), b(blue), a(alpha) {}
    // Clamped, then rounded with halves to the even neighbour.
    explicit Color32(Color color);
    // Implicit, as no byte loses anything on the way to float. The way back rounds and is
    // therefore explicit.
    constexpr operator Color() const {
        return {static_cast<float>(r) / 255, static_cast<float>(g) / 255, static_cast<float>(b) / 255,
                static_cast<float>(a) / 255};
    }
    constexpr bool operator==(const Color32&) const = default;
};

// t isn't clamped: from 2 to 6, 0.25 gives 3 and 1.5 gives 8, beyond the end.
constexpr float Lerp(float a, float b, float t) {
    return a + (b - a) * t;
}
constexpr Vec2 Lerp(Vec2 a, Vec2 b, float t) {
    return a + (b - a) * t;
}
constexpr Vec3 Lerp(Vec3 a, Vec3 b, float t) {
    return a + (b - a) * t;
}
constexpr Color Lerp(Color a, Color b, float t) {
    return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

}  // namespace engine
