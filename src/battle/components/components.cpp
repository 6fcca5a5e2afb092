/*
 * Chooses and attaches the components of heroes, enemies, projectiles and props, going by the
 * simulation type and the entity's data. Heroes and enemies get their main component first,
 * because parts added after it take a reference to it; a projectile gets its movement first,
 * because its main component refers to that. A prop is a single component chosen by its type. The
 * functions return base class references, so callers needn't know which variant was chosen.
 */
#include "battle/components/components.h"

#include "battle/components/enemies/enemy_auto_heal_component.h"
#include "battle/components/enemies/enemy_dynamic_spawn_component.h"
#include "battle/components/enemies/enemy_pvp_component.h"
#include "battle/components/enemies/enemy_shooter_component.h"
#include "battle/components/enemies/enemy_speed_boost_component.h"
#include "battle/components/heroes/hero_attack_component.h"
#include "battle/components/heroes/hero_shooter_attack_component.h"
#include "battle/components/heroes/hero_shooter_component.h"
#include "battle/components/heroes/hero_shooter_main_component.h"
#include "battle/components/heroes/hero_statistics_component.h"
#include "battle/components/projectiles/bounceable_projectile_movement.h"
#include "battle/components/projectiles/colliding_wait_projectile_movement.h"
#include "battle/components/projectiles/dorian_ult_custom_component.h"
#include "battle/components/projectiles/parabolic_projectile_movement.h"
#include "battle/components/projectiles/projectile_component.h"
#include "battle/components/projectiles/static_projectile_movement.h"
#include "battle/components/projectiles/target_follow_projectile_movement.h"
#include "battle/components/props/prop_barrel_component.h"
#include "battle/components/props/prop_fence_component.h"
#include "battle/components/props/prop_finish_line_component.h"
#include "battle/components/skills/skill_component.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/data/simulation_data.h"

namespace battle {

namespace {

bool IsShooter(const GameSimulation& simulation) {
    return simulation.SimulationData().SimulationType == SimulationType::Shooter;
}

/// Heroes that join during the run have to be sound when it starts.
void CheckLaterHeroes(HeroComponent& mainHero, GameSimulation& simulation) {
    const SimulationData& data = simulation.SimulationData();
    for (const auto* heroes : {&data.HeroesData, &data.DynamicHeroesData}) {
        for (const auto& hero : *heroes) SkillComponent::Check(*hero, mainHero, simulation);
    }
}

// The two template arguments have to belong to the same mode, since Attack is built from a Hero
// reference. The flags in `parts` then switch the further components on or off independently of
// each other.
template <class Hero, class Attack>
HeroComponent& AddHeroParts(GameEntity& entity, std::shared_ptr<HeroData> data, const HeroParts& parts,
                            GameSimulation& simulation) {
    Hero& hero = entity.AddComponent<Hero>(std::move(data), simulation);
    // Decided at compile time because HeroShooterMainComponent is built from the shooter hero; for
    // a plain HeroComponent the block isn't instantiated and IsMainHero has no effect.
    if constexpr (std::is_same_v<Hero, HeroShooterComponent>) {
        if (parts.IsMainHero) {
            entity.AddComponent<HeroShooterMainComponent>(hero, simulation);
            // Has to wait until the main hero's component exists, because the skill check takes it
            // as an argument.
            CheckLaterHeroes(hero, simulation);
        }
    }
    if (parts.WithAttack) entity.AddComponent<Attack>(hero, simulation);
    if (parts.WithSkill) entity.AddComponent<SkillComponent>(hero, simulation);
    if (parts.WithStatistics) entity.AddComponent<HeroStatisticsComponent>();
    return hero;
}

EnemyComponent& AddEnemyComponent(GameEntity& entity, std::shared_ptr<EnemyData> data, GameSimulation& simulation) {
    const SimulationType type = simulation.SimulationData().SimulationType;
    if (type == SimulationType::Pvp) return entity.AddComponent<EnemyPvpComponent>(std::move(data), simulation);
    // Shooter enemies need a hero to go for.
    if (type == SimulationType::Shooter && !simulation.EntityPool().HeroShooterComponents().empty()) {
        return entity.AddComponent<EnemyShooterComponent>(std::move(data), simulation);
    }
    // Shooter enemies end up here too while the pool has no hero shooter. The choice is made once,
    // so a hero who joins later doesn't turn this enemy into an EnemyShooterComponent.
    return entity.AddComponent<EnemyComponent>(std::move(data), simulation);
}

// The parabolic and the two following movements are given the target as well; the others get the
// data and the simulation alone.
ProjectileMovementComponent& AddMovement(GameEntity& entity, const ProjectileData& data,
                                         const HeroTargetWrapper& target, GameSimulation& simulation) {
    switch (data.MovementType) {
        case AttackMovementType::Ballistic:
            return entity.AddComponent<BallisticProjectileMovement>(data, simulation);
        case AttackMovementType::Bounceable:
            return entity.AddComponent<BounceableProjectileMovement>(data, simulation);
        case AttackMovementType::CollidingWait:
            return entity.AddComponent<CollidingWaitProjectileMovement>(data, simulation);
        case AttackMovementType::Parabolic:
            return entity.AddComponent<ParabolicProjectileMovement>(data, simulation, target);
        case AttackMovementType::TargetFollow:
            return entity.AddComponent<TargetFollowProjectileMovement>(data, simulation, target);
        case AttackMovementType::TargetFollowDelay:
            return entity.AddComponent<TargetFollowDelayProjectileMovement>(data, simulation, target);
        // Named here instead of under a default, so that the compiler can warn when a new movement
        // type has no case. Both share the static movement below.
        case AttackMovementType::None:
        case AttackMovementType::Static:
            break;
    }
    return entity.AddComponent<StaticProjectileMovement>(data, simulation);
}

}  // namespace

HeroComponent& AddHero(GameEntity& entity, std::shared_ptr<HeroData> data, const HeroParts& parts,
                       GameSimulation& simulation) {
    if (!IsShooter(simulation)) {
        return AddHeroParts<HeroComponent, HeroAttackComponent>(entity, std::move(data), parts, simulation);
    }
    return AddHeroParts<HeroShooterComponent, HeroShooterAttackComponent>(entity, std::move(data), parts, simulation);
}

EnemyComponent& AddEnemy(GameEntity& entity, std::shared_ptr<EnemyData> data, GameSimulation& simulation) {
    EnemyComponent& enemy = AddEnemyComponent(entity, std::move(data), simulation);
    // `data` was moved into the component, so from here on the abilities are read through the
    // enemy.
    const EnemyData& added = enemy.EnemyData();
    if (const auto* boost = added.GetAbility(EnemyAbilityType::SpeedBoost)) {
        entity.AddComponent<EnemySpeedBoostComponent>(enemy, simulation, Fix64(boost->ValueInt));
    }
    // An enemy with both abilities gets a spawn component for each, the one for death first. Each
    // is given its own ability data, which is how the two differ.
    for (const EnemyAbilityType type : {EnemyAbilityType::DeathSpawn, EnemyAbilityType::IntervalSpawn}) {
        if (const auto* spawn = added.GetAbility(type)) {
            entity.AddComponent<EnemyDynamicSpawnComponent>(enemy, simulation, *spawn);
        }
    }
    if (const auto* heal = added.GetAbility(EnemyAbilityType::AutoHeal)) {
        entity.AddComponent<EnemyAutoHealComponent>(enemy, heal->ValueInt);
    }
    return enemy;
}

ProjectileComponent& AddProjectile(GameEntity& entity, std::shared_ptr<ProjectileData> data,
                                   const HeroTargetWrapper& target, GameSimulation& simulation) {
    // Comes first because ProjectileComponent takes the movement by reference. `data` is moved in
    // the last statement, so whatever reads it has to stay above that.
    ProjectileMovementComponent& movement = AddMovement(entity, *data, target, simulation);
    if (data->CustomBehaviourType == AttackCustomBehaviourType::DorianUlt) {
        entity.AddComponent<DorianUltCustomComponent>(*data, simulation);
    }
    return entity.AddComponent<ProjectileComponent>(std::move(data), target, movement, simulation);
}

PropComponent& AddProp(GameEntity& entity, const PropData& data, GameSimulation& simulation) {
    switch (data.PropType) {
        case PropType::Barrel:
            return entity.AddComponent<PropBarrelComponent>(data, simulation);
        case PropType::Fence:
            return entity.AddComponent<PropFenceComponent>(data, simulation);
        case PropType::FinishLine:
            return entity.AddComponent<PropFinishLineComponent>(data, simulation);
    }
    // Reached by a value outside the cases above: such a prop becomes a plain PropComponent
    // instead of causing an error.
    return entity.AddComponent<PropComponent>(data, simulation);
}

}  // namespace battle
