#pragma once

#include "battle/components/enemies/enemy_effect.h"
#include "battle/simulation/math/vec2.h"

namespace battle {

/// Pulls the enemy towards the middle of an area, harder the nearer it is and the smaller it is.
class PullForceEnemyEffect final : public EnemyEffect {
public:
    PullForceEnemyEffect(EnemyComponent& enemy, const AttackEffectData& data, EffectFactors factors, Vec2 origin,
                         Fix64 diameter);

    void Update(int tick) override;
    bool ShouldStop(int tick) const override;
    void HashState(StateHash& hash) const override;

private:
    void StartInternal(int tick) override;

    Vec2 origin_;
    Fix64 radius_;
    Vec2 forcePerCycle_;
    int cycles_ = 0;
};

}  // namespace battle
