/*
 * Uses hit points as a counter that shots raise instead of lower. Shots can't end the fence,
 * because its life hangs on a flag that only contact with a hero clears. At that contact the count
 * goes out in an event, and the base class removes the fence in its next PreGameUpdate.
 */
#include "battle/components/props/prop_fence_component.h"

#include <limits>

#include "battle/components/heroes/hero_component.h"
#include "battle/components/projectiles/projectile_component.h"
#include "battle/simulation/core/event_bus.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/events/prop_events.h"

namespace battle {

PropFenceComponent::PropFenceComponent(const battle::PropData& data, GameSimulation& simulation)
    : PropComponent(data, simulation) {
    // Leaves room for Heal to count upwards from the starting hit points.
    HP().MaxHp = std::numeric_limits<int>::max();
}

// Must not call the base method, whose TakeDamage would lower the count. The event's Damage of 1
// stands for one counted shot, though HP rises.
void PropFenceComponent::ReceiveHit(ProjectileComponent& projectile, int /*penetrationCount*/) {
    HP().Heal(1);
    Events().Publish(EntityId(), Tick(),
                     OnPropReceiveDamageEvent{
                         .EntityId = EntityId(), .HeroId = projectile.Data().OwnerId, .HP = HP().Hp, .Damage = 1});
    PublishHit(projectile, Position());
}

void PropFenceComponent::CollidedWithHero(HeroComponent& hero) {
    PropComponent::CollidedWithHero(hero);
    isAlive_ = false;
    PublishDestroyed(hero.EntityId());
    Events().Publish(EntityId(), Tick(), OnPropFenceDestroyedEvent{.EntityId = EntityId(), .HitPoints = HP().Hp});
}

void PropFenceComponent::HashState(StateHash& hash) const {
    PropComponent::HashState(hash);
    hash.Add(isAlive_);
}

}  // namespace battle
