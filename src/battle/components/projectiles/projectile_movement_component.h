#pragma once

#include "battle/simulation/core/game_component.h"

namespace battle {

class GameSimulation;
struct ProjectileData;

/// Moves one projectile, tells where it is heading and when it has hit a wall or left the field.
class ProjectileMovementComponent : public GameComponent {
public:
    ProjectileMovementComponent(const ProjectileData& data, GameSimulation& simulation);

    Vec2 OriginPos() const { return originPos_; }
    Vec2 Direction() const { return direction_; }
    virtual Vec2 VelocityNormalized() const = 0;
    virtual Vec2 NextPosition() const = 0;

    /// Called once, before the first Update.
    virtual void Start(int /*tick*/) {}
    /// Called in every tick after the one in which the projectile started.
    virtual void Update(int tick) = 0;
    /// Whether the projectile has to go for a reason of its movement.
    virtual bool ShouldForceRemoval() const = 0;

    /// At a wall and still moving towards it.
    bool IsProjectileInsideWall() const;
    bool IsProjectileOutsideField() const;

    void Awake() override;
    void HashState(StateHash& hash) const override;

protected:
    const ProjectileData& Data() const { return data_; }
    GameSimulation& Simulation() const { return simulation_; }
    void SetDirection(Vec2 direction) { direction_ = direction; }
    Fix64 MaxPositionY() const { return portalY_ - 1; }
    static Fix64 MinPositionY();

private:
    const ProjectileData& data_;
    GameSimulation& simulation_;
    Vec2 direction_;
    Vec2 originPos_;
    Fix64 portalY_;
};

}  // namespace battle
