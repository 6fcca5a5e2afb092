#pragma once

#include "battle/simulation/data/attack_types.h"
#include "battle/simulation/math/vec2.h"

namespace battle {

struct Contact {
    bool IsHit;
    /// Where the projectile is nearest to the target.
    Vec2 Point;
};

/// Whether something `width` wide that moves from `from` to `to` touches a circle.
Contact CheckCollision(Vec2 from, Vec2 to, Fix64 width, Vec2 centre, Fix64 radius);

/// What a projectile does in one tick, as far as its hits depend on it.
struct ProjectileSweep {
    AttackShapeType Shape = AttackShapeType::None;
    /// Width or diameter.
    Fix64 ShapeValue;
    Vec2 Position;
    Vec2 NextPosition;
    Vec2 VelocityNormalized;
    Vec2 OriginPos;
    Vec2 Direction;

    /// Whether the projectile hits a target with this place, size and speed.
    Contact Test(Vec2 target, Fix64 radius, Fix64 speed) const;

    /// The rectangle in which the projectile moves this tick.
    struct Area {
        /// False for a target so far off that Test can't find a hit. Costs a fraction of it.
        bool MayTouch(Vec2 target, Fix64 radius, Fix64 speed) const {
            const Fix64 reach = Abs(radius + HalfWidth) + speed * Drift + Margin;
            return Low.x <= target.x + reach && target.x - reach <= High.x && Low.y <= target.y + reach &&
                   target.y - reach <= High.y;
        }

        /// How far the outline of a target that may be touched can lie outside the rectangle.
        Fix64 GetReach(Fix64 highestSpeed) const { return Abs(HalfWidth) + highestSpeed * Drift + Margin; }

        Vec2 Low;
        Vec2 High;
        Fix64 HalfWidth;
        /// How much farther it gets for each unit of the target's speed.
        Fix64 Drift;
        /// More than what rounding can hide.
        static constexpr Fix64 Margin = Fix64::One / 1024;
    };
    Area GetArea() const;

private:
    Vec2 RayEnd() const;
    bool IsInCone(Vec2 target, int degrees) const;
};

}  // namespace battle
