/*
 * Runs the life of a prop: it slides down the field, reports heroes in its way, takes damage from
 * projectiles and leaves the pool when dead. PreGameUpdate checks contact along the step that
 * GameUpdate then takes. Hits and contacts only change state and publish events; removal waits for
 * the next PreGameUpdate. Subclasses change the outcome by overriding IsAlive, ReceiveHit and
 * CollidedWithHero.
 */
#include "battle/components/props/prop_component.h"

#include "battle/components/heroes/hero_component.h"
#include "battle/components/lead_aim.h"
#include "battle/components/projectiles/projectile_component.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/data/tile_range.h"
#include "battle/simulation/events/projectile_events.h"
#include "battle/simulation/events/prop_events.h"

namespace battle {

PropComponent::PropComponent(const battle::PropData& data, GameSimulation& simulation)
    : data_(data), simulation_(simulation), hp_(data.HitPoints), isInvincible_(data.IsInvincible) {}

void PropComponent::Awake() {
    // Distance per tick, which lets GameUpdate add it without a time factor.
    SetVelocity(Vec2::Down * PropData().Speed / Constants::TicksPerSec);
}

void PropComponent::PreGameUpdate(int tick, int /*tickReal*/) {
    // IsAlive is virtual, so a subclass can decide by something other than hit points when the
    // prop goes.
    if (IsAlive()) {
        CheckCollision();
        return;
    }
    // The order matters: the event must go out before the subscriptions under this id are dropped,
    // and removal comes last so that nothing here uses the prop after it has left the pool.
    Events().Publish(EntityId(), tick, OnPropUnspawnedEvent{.EntityId = EntityId(), .Team = Team()});
    Events().UnSubscribeAll(EntityId());
    simulation_.EntityPool().RemoveProp(*this);
}

void PropComponent::GameUpdate(int /*tick*/, int /*tickReal*/) {
    SetPosition(Position() + Velocity());
}

void PropComponent::HashState(StateHash& hash) const {
    hash.Add(hp_, isInvincible_);
}

// Tests the whole stretch between the current y and the y after the next step, so a fast prop
// can't jump over a hero between two ticks.
void PropComponent::CheckCollision() {
    const Vec2 from = Position();
    const Fix64 toY = from.y + Velocity().y;
    const auto& heroes = simulation_.EntityPool().HeroesComponents();
    // Going by index holds no iterator into the list while CollidedWithHero runs event handlers.
    for (std::size_t i = 0; i < heroes.size(); ++i) {
        const Vec2 hero = heroes[i]->Position();
        const Fix64 radius = heroes[i]->Stats().Radius;
        const bool sideways = hero.x + radius >= from.x - Radius() && hero.x - radius <= from.x + Radius();
        // Only the hero's radius counts vertically. A prop at y 5 with velocity -0.5 reaches 4.5:
        // a hero of radius 0.5 at y 4.2 is touched, as its top is at 4.7, but one at 3.9 with its
        // top at 4.4 is not yet. One at 5.5 is already passed, as its lower edge at 5 isn't below
        // the prop.
        if (sideways && hero.y + radius >= toY && hero.y - radius < from.y) CollidedWithHero(*heroes[i]);
    }
}

void PropComponent::CollidedWithHero(HeroComponent& hero) {
    Events().Publish(EntityId(), Tick(),
                     OnPropCollidedWithHeroEvent{.EntityId = EntityId(), .HeroId = hero.EntityId()});
}

bool PropComponent::IsInsideRange(const TileRange& range) const {
    return range.InRange(Position());
}

Vec2 PropComponent::GetCollisionDirection(Vec2 position, Fix64 speed) const {
    return AimAtWalkingDown(position, speed, Position(), Speed());
}

void PropComponent::ReceiveHit(ProjectileComponent& projectile, int /*penetrationCount*/) {
    const ProjectileData& data = projectile.Data();
    const int64_t dealt = hp_.TakeDamage(data.BaseDamage.ToInt64());
    // A hit that takes no hit points sends no damage event, but PublishHit below still reports the
    // impact.
    if (dealt > 0) {
        Events().Publish(
            EntityId(), Tick(),
            OnPropReceiveDamageEvent{
                .EntityId = EntityId(), .HeroId = data.OwnerId, .HP = hp_.Hp, .Damage = static_cast<int>(dealt)});
    }
    if (!IsAlive()) PublishDestroyed(data.OwnerId);
    PublishHit(projectile, projectile.Position());
}

// The position is a parameter because the base reports where the projectile is, while the fence
// reports its own place.
void PropComponent::PublishHit(const ProjectileComponent& projectile, Vec2 position) {
    Events().Publish(EntityId(), Tick(),
                     OnProjectileHitPropEvent{.EntityId = projectile.EntityId(),
                                              .HeroId = projectile.Data().OwnerId,
                                              .TargetId = EntityId(),
                                              .HitPosition = position,
                                              .FeedbackKey = projectile.Data().FeedbackKey});
}

void PropComponent::PublishDestroyed(int16_t heroId) {
    Events().Publish(EntityId(), Tick(),
                     OnPropDestroyedEvent{.EntityId = EntityId(),
                                          .HeroId = heroId,
                                          .AssetKey = PropData().AssetKey,
                                          .PropType = PropData().PropType});
}

}  // namespace battle
