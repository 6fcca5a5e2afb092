#pragma once

#include <vector>

#include "battle/components/props/prop_component.h"

namespace battle {

/// Hurts each hero that runs into it once; shot open, it gives the group a prize.
class PropBarrelComponent final : public PropComponent {
public:
    using PropComponent::PropComponent;

    void ReceiveHit(ProjectileComponent& projectile, int penetrationCount) override;

private:
    void CollidedWithHero(HeroComponent& hero) override;
    void GivePrize();

    std::vector<int16_t> hurtHeroIds_;
};

}  // namespace battle
