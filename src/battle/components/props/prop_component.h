#pragma once

#include "battle/simulation/core/projectile_target.h"
#include "battle/simulation/data/field_data.h"

namespace battle {

class GameSimulation;
class HeroComponent;

/// Something on the field of a shooter run that is no enemy. It slides down the field and can be hit and touched.
class PropComponent : public IProjectileTarget {
public:
    PropComponent(const battle::PropData& data, GameSimulation& simulation);

    const battle::PropData& PropData() const { return data_; }
    battle::Team Team() const { return data_.Team; }

    const HitPoints& HP() const final { return hp_; }
    bool IsAlive() const override { return hp_.IsAlive(); }
    bool IsInvincible() const final { return isInvincible_; }
    void SetIsInvincible(bool value) { isInvincible_ = value; }
    int PenetrationCut() const final { return 1; }
    Fix64 Radius() const final { return PropData().Radius; }
    Fix64 Speed() const final { return PropData().Speed; }
    Fix64 MinPositionY() const final { return 0; }
    bool IsInsideRange(const TileRange& range) const final;
    Vec2 GetCollisionDirection(Vec2 position, Fix64 speed) const final;

    void ReceiveHit(ProjectileComponent& projectile, int penetrationCount) override;

    void Awake() override;
    void PreGameUpdate(int tick, int tickReal) override;
    void GameUpdate(int tick, int tickReal) override;
    void HashState(StateHash& hash) const override;

protected:
    GameSimulation& Simulation() const { return simulation_; }
    HitPoints& HP() { return hp_; }

    /// Called in every tick in which a hero touches the prop.
    virtual void CollidedWithHero(HeroComponent& hero);
    void PublishHit(const ProjectileComponent& projectile, Vec2 position);
    void PublishDestroyed(int16_t heroId);

private:
    void CheckCollision();

    const battle::PropData& data_;
    GameSimulation& simulation_;
    HitPoints hp_;
    bool isInvincible_;
};

}  // namespace battle
