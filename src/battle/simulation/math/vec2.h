#pragma once

#include <iosfwd>
#include <string>
#include <utility>

#include "battle/simulation/math/fix64.h"

namespace battle {

/// A position, direction or displacement on the field.
struct Vec2 {
    Fix64 x;
    Fix64 y;

    static const Vec2 Zero, Up, Down, Left, Right;

    constexpr bool operator==(const Vec2&) const = default;

    friend constexpr Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr Vec2 operator-(Vec2 a) { return {-a.x, -a.y}; }
    friend constexpr Vec2 operator*(Vec2 a, Fix64 factor) { return {a.x * factor, a.y * factor}; }
    friend constexpr Vec2 operator/(Vec2 a, Fix64 divisor) { return {a.x / divisor, a.y / divisor}; }
    constexpr Vec2& operator+=(Vec2 other) { return *this = *this + other; }
    constexpr Vec2& operator-=(Vec2 other) { return *this = *this - other; }

    constexpr Fix64 MagnitudeSqr() const { return x * x + y * y; }
    Fix64 Magnitude() const { return Sqrt(MagnitudeSqr()); }
    constexpr Vec2 WithX(Fix64 newX) const { return {newX, y}; }
    constexpr Vec2 WithY(Fix64 newY) const { return {x, newY}; }
    /// Turned counter-clockwise by `angle` radians.
    Vec2 Rotated(Fix64 angle) const;
    void Normalize() { *this = NormalizedPair().first; }
    Vec2 Normalized() const { return NormalizedPair().first; }
    /// The unit vector and the length. A vector too short to be squared is scaled by 2^16 first, and so is the
    /// length that comes back.
    std::pair<Vec2, Fix64> NormalizedPair() const;

    /// "(1.5, -0.3)", for people.
    std::string ToText() const;
};

inline constexpr Vec2 Vec2::Zero{0, 0};
inline constexpr Vec2 Vec2::Up{0, 1};
inline constexpr Vec2 Vec2::Down{0, -1};
inline constexpr Vec2 Vec2::Left{-1, 0};
inline constexpr Vec2 Vec2::Right{1, 0};

constexpr Fix64 Dot(Vec2 a, Vec2 b) {
    return a.x * b.x + a.y * b.y;
}
constexpr Fix64 Cross(Vec2 a, Vec2 b) {
    return a.x * b.y - a.y * b.x;
}
constexpr Fix64 Cross(Vec2 a, Vec2 b, Vec2 origin) {
    return Cross(a - origin, b - origin);
}
/// `a` projected onto the line through `b`. Throws std::domain_error when `b` is zero.
constexpr Vec2 Projection(Vec2 a, Vec2 b) {
    return (b * Dot(a, b)) / Dot(b, b);
}
/// The foot of the perpendicular from `point` to the line through `a` and `b`, and whether it lies between them.
std::pair<bool, Vec2> ProjectionInBetween(Vec2 point, Vec2 a, Vec2 b);

std::ostream& operator<<(std::ostream& out, Vec2 value);

}  // namespace battle
