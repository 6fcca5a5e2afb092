#pragma once

#include "battle/simulation/core/game_component.h"
#include "battle/simulation/math/hit_points.h"

namespace battle {

class ProjectileComponent;
class TileRange;

/// What a projectile can hit: an enemy or a prop.
class IProjectileTarget : public GameComponent {
public:
    virtual const HitPoints& HP() const = 0;
    virtual bool IsAlive() const = 0;
    /// Projectiles pass through an invincible target.
    virtual bool IsInvincible() const = 0;
    /// How many penetrations a hit on this target uses up.
    virtual int PenetrationCut() const = 0;
    virtual Fix64 Radius() const = 0;
    virtual Fix64 Speed() const = 0;
    /// The lowest y that the target may reach.
    virtual Fix64 MinPositionY() const = 0;
    virtual void ReceiveHit(ProjectileComponent& projectile, int penetrationCount) = 0;
    virtual bool IsInsideRange(const TileRange& range) const = 0;
    /// The unit direction in which a projectile at `position` must fly to meet the target.
    virtual Vec2 GetCollisionDirection(Vec2 position, Fix64 speed) const = 0;
};

}  // namespace battle
