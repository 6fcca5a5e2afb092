#pragma once

#include "battle/components/heroes/hero_target_wrapper.h"
#include "battle/components/projectiles/ballistic_projectile_movement.h"

namespace battle {

/// Reaches a chosen place at a chosen time. It flies in a straight line; the arc is a matter of drawing.
class ParabolicProjectileMovement final : public BallisticProjectileMovement {
public:
    ParabolicProjectileMovement(const ProjectileData& data, GameSimulation& simulation, const HeroTargetWrapper& target)
        : BallisticProjectileMovement(data, simulation), target_(target) {}

    /// False for a parabolic projectile that would have to arrive in less than a tick.
    static bool CanFly(const ProjectileData& data);

    void Start(int tick) override;

private:
    Vec2 LandingPoint() const;

    HeroTargetWrapper target_;
};

}  // namespace battle
