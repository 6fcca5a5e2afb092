/*
 * Applies the damage that enemies do to the hero and takes it off the field once it is dead. A
 * hero that dies stays in the pool until its next PreGameUpdate, which announces that it leaves,
 * removes it and ends its subscriptions.
 */
#include "battle/components/heroes/hero_shooter_component.h"

#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/events/enemy_events.h"
#include "battle/simulation/events/hero_events.h"

namespace battle {

void HeroShooterComponent::Awake() {
    // The base class adds the energy component and subscribes the attack handlers; without this
    // call energy_ would stay null.
    HeroComponent::Awake();
    Events().Subscribe<&HeroShooterComponent::OnEnemyAttackHero>(this);
}

void HeroShooterComponent::PreGameUpdate(int tick, int /*tickReal*/) {
    if (IsAlive()) return;
    GameEntityPool& pool = Simulation().EntityPool();
    // Goes out before the removal, while the id still has its subscribers.
    Events().Publish(EntityId(), tick,
                     OnHeroUnspawnEvent{.EntityId = EntityId(),
                                        .Team = Team(),
                                        .HeroesCount = static_cast<int>(pool.HeroesComponents().size()),
                                        .MaxHeroesCount = Constants::MaxHeroesOnShooter});
    pool.RemoveHero(*this);
    Events().UnSubscribeAll(EntityId());
}

void HeroShooterComponent::OnEnemyAttackHero(const OnEnemyAttackHeroEvent& attack) {
    if (attack.HeroId != EntityId()) return;
    Events().Publish(
        EntityId(), Tick(),
        OnHeroHitEvent{
            .EntityId = EntityId(), .EnemyId = attack.EntityId, .Team = attack.Team, .Damage = attack.Damage});
    HP().TakeDamage(attack.Damage);
    if (!IsAlive()) {
        Events().Publish(EntityId(), Tick(), OnHeroDiedEvent{.EntityId = EntityId(), .Team = Team()});
    }
}

}  // namespace battle
