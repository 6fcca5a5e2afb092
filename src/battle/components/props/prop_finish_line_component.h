#pragma once

#include "battle/components/props/prop_component.h"

namespace battle {

/// Lasts until the main hero crosses it.
class PropFinishLineComponent final : public PropComponent {
public:
    using PropComponent::PropComponent;

    bool IsAlive() const override { return isAlive_; }
    void HashState(StateHash& hash) const override;

private:
    void CollidedWithHero(HeroComponent& hero) override;

    bool isAlive_ = true;
};

}  // namespace battle
