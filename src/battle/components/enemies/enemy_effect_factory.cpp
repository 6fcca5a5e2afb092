/*
 * Turns an effect's data into the matching effect object when a projectile hits. Resistance is
 * first converted into the share that passes, which then scales either the value or the duration,
 * depending on the type. Callers must expect null.
 */
#include "battle/components/enemies/enemy_effect_factory.h"

#include "battle/components/enemies/damage_enemy_effect.h"
#include "battle/components/enemies/enemy_component.h"
#include "battle/components/enemies/knockback_enemy_effect.h"
#include "battle/components/enemies/pull_force_enemy_effect.h"
#include "battle/components/enemies/taunt_enemy_effect.h"
#include "battle/components/projectiles/projectile_component.h"

namespace battle {

std::unique_ptr<EnemyEffect> EnemyEffectFactory::CreateEffect(EnemyComponent& enemy, const AttackEffectData& data,
                                                              ProjectileComponent& projectile) {
    // An enemy without an entry for this effect has no resistance.
    const int resistance = enemy.EnemyData().GetEffectResist(data.Effect).value_or(0);
    if (resistance >= 100) return nullptr;
    // A resistance of 30 lets 0.7 through, so a value of 50 becomes 35. From 100 on the enemy is
    // immune and never gets here.
    const Fix64 passed = 1 - Fix64(resistance) / 100;
    const EffectFactors weaker{.Value = passed};
    const EffectFactors shorter{.Duration = passed};

    const ProjectileData& source = projectile.Data();
    using enum AttackEffectType;
    switch (data.Effect) {
        case Burn:
        case Poison:
        case Frostbite:
        case Electrocute:
            // The projectile's owner is passed along as the damage source, together with its base
            // damage.
            return std::make_unique<DamageEnemyEffect>(enemy, data, weaker,
                                                       DamageSource{source.OwnerId, source.OwnerSlotId, source.Faction},
                                                       source.BaseDamage);
        case Slow:
            // The sign decides the direction: -1 lowers speed here and damage for DmgReduction,
            // while Vulnerability uses 1 to raise the multiplier on damage taken.
            return std::make_unique<StatEnemyEffect>(enemy, data, weaker, enemy.Stats().Speed, -1);
        case Stun:
        case Freeze:
        case Paralyze:
            // These hold the enemy merely by being present, so resistance can only shorten them.
            return std::make_unique<EnemyEffect>(enemy, data, shorter);
        case Knockback:
            return std::make_unique<KnockbackEnemyEffect>(enemy, data, weaker);
        case Vulnerability:
            return std::make_unique<StatEnemyEffect>(enemy, data, weaker, enemy.DamageTakenMultiplier(), 1);
        case PullForce:
            return std::make_unique<PullForceEnemyEffect>(enemy, data, weaker, projectile.Position(),
                                                          source.ShapeValue);
        case DmgReduction:
            return std::make_unique<StatEnemyEffect>(enemy, data, weaker, enemy.Stats().Damage, -1);
        case Taunt:
            return std::make_unique<TauntEnemyEffect>(enemy, data, weaker, projectile);
        case None:
            break;
    }
    return nullptr;
}

}  // namespace battle
