/*
 * Decides whether a projectile's shape touches a circular target during one tick. Test picks the
 * segment to sweep for the shape and leaves the distance check to CheckCollision; circles and
 * cones get further checks. GetArea gives a cheap rectangle for ruling targets out first, so its
 * end points must stay in line with those in Test.
 */
#include "battle/components/projectiles/hit_test.h"

#include "battle/simulation/core/constants.h"

namespace battle {

namespace {

/// The full angle of a cone, 0 for other shapes.
int ConeDegrees(AttackShapeType shape) {
    using enum AttackShapeType;
    switch (shape) {
        case Cone20:
            return 20;
        case Cone30:
            return 30;
        case Cone45:
            return 45;
        case Cone60:
            return 60;
        case Cone75:
            return 75;
        case Cone90:
            return 90;
        case Cone110:
            return 110;
        case Cone120:
            return 120;
        default:
            return 0;
    }
}

Fix64 Squared(Fix64 value) {
    return value * value;
}

}  // namespace

Contact CheckCollision(Vec2 from, Vec2 to, Fix64 width, Vec2 centre, Fix64 radius) {
    const auto [isBetween, foot] = ProjectionInBetween(centre, from, to);
    // A centre whose projection falls beyond either end counts as a miss, even if the circle
    // overlaps that end.
    if (!isBetween) return {false, to};
    // Squares are compared to avoid a root. With radius 0.5 and width 0.2, the centre may be up to
    // 0.6 away, so the squared distance may be up to 0.36.
    return {Squared(radius + width / 2) >= (foot - centre).MagnitudeSqr(), foot};
}

Contact ProjectileSweep::Test(Vec2 target, Fix64 radius, Fix64 speed) const {
    const auto sweepTo = [&](Vec2 end, Fix64 width) { return CheckCollision(Position, end, width, target, radius); };
    // The projectile's next place, moved on by what the target covers meanwhile.
    const auto next = [&] { return NextPosition + VelocityNormalized * speed / Constants::TicksPerSec; };
    switch (Shape) {
        case AttackShapeType::Point:
            return sweepTo(next(), 0);
        case AttackShapeType::Line:
            return sweepTo(RayEnd(), ShapeValue);
        case AttackShapeType::Segment:
            // Covers the stretch between the projectile and its origin, not the way ahead.
            return sweepTo(OriginPos, ShapeValue);
        case AttackShapeType::Trunk:
            return sweepTo(next(), ShapeValue);
        default: {
            const int coneDegrees = ConeDegrees(Shape);
            // A shape that is neither a circle nor a known cone hits nothing.
            if (Shape != AttackShapeType::Circle && coneDegrees == 0) return {false, Position};
            Contact contact = sweepTo(next(), ShapeValue);
            // Catches targets around the present position that the sweep misses because they
            // project outside the segment, such as one just behind the projectile.
            const bool isInside = (Position - target).MagnitudeSqr() <= Squared(radius + ShapeValue / 2);
            contact.IsHit = (contact.IsHit || isInside) && (coneDegrees == 0 || IsInCone(target, coneDegrees));
            return contact;
        }
    }
}

Vec2 ProjectileSweep::RayEnd() const {
    return Position + Direction * (Constants::ProjectileBorders.y * 10);
}

ProjectileSweep::Area ProjectileSweep::GetArea() const {
    // Only the projectile's own movement counts here; the extra way that depends on a target's
    // speed is added in MayTouch through Drift.
    const Vec2 end = Shape == AttackShapeType::Line      ? RayEnd()
                     : Shape == AttackShapeType::Segment ? OriginPos
                                                         : NextPosition;
    return {.Low = {Min(Position.x, end.x), Min(Position.y, end.y)},
            .High = {Max(Position.x, end.x), Max(Position.y, end.y)},
            .HalfWidth = ShapeValue / 2,
            .Drift = Max(Abs(VelocityNormalized.x), Abs(VelocityNormalized.y)) / Constants::TicksPerSec};
}

// The apex is the origin, not the present position, and only the target's centre is tested. Two
// side tests are enough because the widest cone, 120 degrees, is below 180.
bool ProjectileSweep::IsInCone(Vec2 target, int degrees) const {
    const Fix64 halfAngle = degrees * Fix64::Deg2Rad / 2;
    const Vec2 left = OriginPos + Direction.Rotated(halfAngle);
    const Vec2 right = OriginPos + Direction.Rotated(-halfAngle);
    return Cross(left, OriginPos, target) >= Fix64::Zero && Cross(right, OriginPos, target) <= Fix64::Zero;
}

}  // namespace battle
