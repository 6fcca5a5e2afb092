/*
 * Implements the vector operations that need trigonometry, a square root or text output.
 */
#include "battle/simulation/math/vec2.h"

#include <cstdio>
#include <ostream>

#include "battle/simulation/math/fix64_divisor.h"

namespace battle {

Vec2 Vec2::Rotated(Fix64 angle) const {
    const Fix64 cosine = Cos(angle);
    const Fix64 sine = Sin(angle);
    return {x * cosine - y * sine, x * sine + y * cosine};
}

std::pair<Vec2, Fix64> Vec2::NormalizedPair() const {
    Vec2 vector = *this;
    if (Abs(x) < Fix64::SmallestSqrt && Abs(y) < Fix64::SmallestSqrt) {
        vector = {x.ShiftedLeft(16), y.ShiftedLeft(16)};
    }
    const Fix64 length = vector.Magnitude();
    // Leaves before the division: Fix64Divisor takes only positive values, and a zero vector has
    // no direction.
    if (length <= Fix64::Zero) return {Zero, 0};
    const Fix64Divisor byLength(length);
    return {{vector.x / byLength, vector.y / byLength}, length};
}

std::string Vec2::ToText() const {
    char text[64];
    std::snprintf(text, sizeof text, "(%.1f, %.1f)", x.ToDouble(), y.ToDouble());
    return text;
}

std::pair<bool, Vec2> ProjectionInBetween(Vec2 point, Vec2 a, Vec2 b) {
    const Vec2 line = b - a;
    // When a and b coincide, Projection would divide by zero, so a itself is the foot and counts
    // as between.
    if (Dot(line, line) == Fix64::Zero) return {true, a};
    const Vec2 foot = Projection(point - a, line) + a;
    // The foot is on the line already, so comparing each axis with the end points is enough.
    return {InBetween(foot.x, a.x, b.x) && InBetween(foot.y, a.y, b.y), foot};
}

std::ostream& operator<<(std::ostream& out, Vec2 value) {
    return out << '(' << value.x << ", " << value.y << ')';
}

}  // namespace battle
