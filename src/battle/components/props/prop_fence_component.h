#pragma once

#include "battle/components/props/prop_component.h"

namespace battle {

/// Counts the shots it takes. The hero that walks through it hands the count to the group, as minions.
class PropFenceComponent final : public PropComponent {
public:
    PropFenceComponent(const battle::PropData& data, GameSimulation& simulation);

    bool IsAlive() const override { return isAlive_; }
    void ReceiveHit(ProjectileComponent& projectile, int penetrationCount) override;
    void HashState(StateHash& hash) const override;

private:
    void CollidedWithHero(HeroComponent& hero) override;

    bool isAlive_ = true;
};

}  // namespace battle
