#pragma once

#include <memory>

namespace battle {

class EnemyComponent;
class EnemyEffect;
class ProjectileComponent;
struct AttackEffectData;

namespace EnemyEffectFactory {

/// The effect that a hit leaves on an enemy, weakened or shortened by its resistance; nothing when the enemy is immune.
std::unique_ptr<EnemyEffect> CreateEffect(EnemyComponent& enemy, const AttackEffectData& data,
                                          ProjectileComponent& projectile);

}  // namespace EnemyEffectFactory

}  // namespace battle
