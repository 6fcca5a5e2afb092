/*
 * Works out the parts of the geometry types that need roots, angles or several steps. Rotations
 * are unit quaternions made from degrees and halved radians; transforms take their axes from
 * rotated, scaled unit vectors, so combining and inverting them needs no further trigonometry.
 */
#include "engine/core/geometry.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/numbers.h"

namespace engine {
namespace {
constexpr float Radians = std::numbers::pi_v<float> / 180;

// Angles below 0 move up a full turn: -90 becomes 270. A tiny negative one can round to 360
// itself.
float PositiveDegrees(float radians) {
    const float degrees = radians / Radians;
    return degrees < 0 ? degrees + 360 : degrees;
}
}  // namespace

float Vec2::Length() const {
    return std::sqrt(x * x + y * y);
}
float Vec3::Length() const {
    return std::sqrt(x * x + y * y + z * z);
}
Vec3 Vec3::Normalized() const {
    // A zero vector has no direction and comes back as zero instead of being divided by 0.
    const float length = Length();
    return length > 0 ? *this / length : Vec3();
}

Quat Quat::AroundAxis(Vec3 axis, float degrees) {
    const float half = degrees * Radians / 2;
    const Vec3 v = axis.Normalized() * std::sin(half);
    return {v.x, v.y, v.z, std::cos(half)};
}

Quat Quat::FromEuler(Vec3 degrees) {
    return AroundAxis({0, 1, 0}, degrees.y) * AroundAxis({1, 0, 0}, degrees.x) * AroundAxis({0, 0, 1}, degrees.z);
}

Vec3 Quat::ToEuler() const {
    const float sinX = 2 * (w * x - y * z);
    // Looking straight up or down, only the sum of the other two angles is known: all of it goes to y.
    if (std::abs(sinX) > 0.999999f) {
        return {PositiveDegrees(std::copysign(std::numbers::pi_v<float> / 2, sinX)),
                PositiveDegrees(std::atan2(2 * (w * y - x * z), 1 - 2 * (y * y + z * z))), 0};
    }
    return {PositiveDegrees(std::asin(sinX)), PositiveDegrees(std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y))),
            PositiveDegrees(std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)))};
}

Quat Quat::operator*(Quat o) const {
    return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y - x * o.z + y * o.w + z * o.x,
            w * o.z + x * o.y - y * o.x + z * o.w, w * o.w - x * o.x - y * o.y - z * o.z};
}

Vec3 Quat::operator*(Vec3 v) const {
    const Vec3 axis{x, y, z};
    // Rotates without building a matrix, for unit quaternions only. A quarter turn about z on (1,
    // 0, 0): t is (0, 1.414, 0), t * w adds (0, 1, 0), the last product adds (-1, 0, 0), which
    // leaves (0, 1, 0).
    const Vec3 t = Cross(axis, v) * 2;
    return v + t * w + Cross(axis, t);
}

Quat Slerp(Quat from, Quat to, float t) {
    float cosine = from.x * to.x + from.y * to.y + from.z * to.z + from.w * to.w;
    // A quaternion and its negative are the same rotation; flipping one keeps the path to the
    // shorter arc.
    if (cosine < 0) {
        to = {-to.x, -to.y, -to.z, -to.w};
        cosine = -cosine;
    }
    float a = 1 - t, b = t;
    // For nearly equal rotations the sine comes close to 0, so the plain weights stay and the
    // division below restores unit length.
    if (cosine < 0.9995f) {
        const float angle = std::acos(cosine), sine = std::sin(angle);
        a = std::sin((1 - t) * angle) / sine;
        b = std::sin(t * angle) / sine;
    }
    const Quat q{a * from.x + b * to.x, a * from.y + b * to.y, a * from.z + b * to.z, a * from.w + b * to.w};
    const float length = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
    return {q.x / length, q.y / length, q.z / length, q.w / length};
}

Transform Transform::Of(Vec3 position, Quat rotation, Vec3 scale) {
    return {rotation * Vec3(scale.x, 0, 0), rotation * Vec3(0, scale.y, 0), rotation * Vec3(0, 0, scale.z), position};
}

Transform Transform::operator*(const Transform& inner) const {
    return {Direction(inner.xAxis), Direction(inner.yAxis), Direction(inner.zAxis), Point(inner.position)};
}

Transform Transform::Inverse() const {
    const Vec3 yz = Cross(yAxis, zAxis), zx = Cross(zAxis, xAxis), xy = Cross(xAxis, yAxis);
    const float determinant = Dot(xAxis, yz);
    // Flattened axes give determinant 0; the whole inverse is then 0 rather than infinite.
    const float f = determinant != 0 ? 1 / determinant : 0;
    Transform inverse{Vec3(yz.x, zx.x, xy.x) * f, Vec3(yz.y, zx.y, xy.y) * f, Vec3(yz.z, zx.z, xy.z) * f, {}};
    // Needs the inverted axes first. With scale 2 and position (4, 0, 0) they have length 0.5, and
    // the position becomes (-2, 0, 0).
    inverse.position = -inverse.Direction(position);
    return inverse;
}

Rect Rect::Intersection(const Rect& other) const {
    const float left = std::max(x, other.x), top = std::max(y, other.y);
    const float right = std::min(x + width, other.x + other.width);
    const float bottom = std::min(y + height, other.y + other.height);
    // Spans 0..4 and 6..10 give left 6 and right 4; the width of -2 becomes 0.
    return {left, top, std::max(0.0f, right - left), std::max(0.0f, bottom - top)};
}

Color32::Color32(Color color) {
    const auto byte = [](float value) {
        return static_cast<std::uint8_t>(RoundHalfToEven(std::clamp(value, 0.0f, 1.0f) * 255));
    };
    r = byte(color.r);
    g = byte(color.g);
    b = byte(color.b);
    a = byte(color.a);
}

}  // namespace engine
