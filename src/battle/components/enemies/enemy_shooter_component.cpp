/*
 * Moves a shooter-run enemy sideways towards the first hero in the pool and lets it die in one of
 * three ways: by touching a hero of its own Team() value, by passing the escape row or by a home
 * victory. These ways meet in Die(), which empties the hit points, runs the death actions and
 * publishes the death, in that order. Awake must run for the match end to reach the enemy.
 */
#include "battle/components/enemies/enemy_shooter_component.h"

#include "battle/components/heroes/hero_shooter_component.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/events/enemy_events.h"
#include "battle/simulation/events/match_events.h"

namespace battle {

namespace {

/// Below this row an enemy has got past the group.
constexpr Fix64 EscapeY = Fix64(-25) / 10;
/// So near, in height, an enemy starts to steer at the main hero.
constexpr Fix64 SteeringDistance = 10;
// A quarter of a unit per second, spread over the ticks of a second.
constexpr Fix64 MaxSteeringPerTick = Fix64(25) / 100 / Constants::TicksPerSec;

}  // namespace

// The pool must already hold a hero, as the first one is bound here as a reference for the enemy's
// whole life.
EnemyShooterComponent::EnemyShooterComponent(std::shared_ptr<battle::EnemyData> data, GameSimulation& simulation)
    : EnemyComponent(std::move(data), simulation), mainHero_(*simulation.EntityPool().HeroShooterComponents()[0]) {
    SetMainTarget(&mainHero_);
}

Fix64 EnemyShooterComponent::MinPositionY() const {
    return EscapeY;
}

void EnemyShooterComponent::Awake() {
    EnemyComponent::Awake();
    Events().Subscribe<&EnemyShooterComponent::OnMatchEnd>(this);
}

void EnemyShooterComponent::UpdatePosition() {
    EnemyComponent::UpdatePosition();

    Vec2 position = Position();
    const Vec2 hero = mainHero_.Position();
    if (const Fix64 height = Abs(position.y - hero.y); height < SteeringDistance) {
        // The step grows as the enemy comes level with the hero: 4 units apart in height gives (10
        // - 4) / 10, so 0.6 of the maximum. The clamp below keeps it from overshooting the hero's
        // x.
        const Fix64 step = (SteeringDistance - height) / SteeringDistance * MaxSteeringPerTick;
        position.x += Clamp(hero.x - position.x, -step, step);
        SetPosition(position);
    }
    if (IsAlive() && position.y <= EscapeY) Die();
}

void EnemyShooterComponent::HandleEnemyAttack(int tick) {
    const auto& heroes = Simulation().EntityPool().HeroShooterComponents();
    for (HeroShooterComponent* hero : heroes) {
        if (hero->Team() != Team()) continue;
        const Fix64 reach = Radius() + hero->TargetRadius();
        if ((Position() - hero->Position()).MagnitudeSqr() >= reach * reach) continue;

        // The group protects its main hero: the last one takes the hit.
        const HeroShooterComponent* victim = hero == &mainHero_ ? heroes[heroes.size() - 1] : hero;
        Events().Publish(EntityId(), tick,
                         OnEnemyAttackHeroEvent{.EntityId = EntityId(),
                                                .HeroId = victim->EntityId(),
                                                .Team = Team(),
                                                .Damage = Stats().Damage.ToInt()});
        // Dying and returning at the first touch limits an enemy to one hit, even when it overlaps
        // several heroes.
        Die();
        return;
    }
}

void EnemyShooterComponent::OnMatchEnd(const OnMatchEndEvent& end) {
    if (end.HomeVictory && IsAlive()) Die();
}

void EnemyShooterComponent::Die() {
    HP().TakeDamage(HP().Hp);
    RunDeathActions();
    PublishDeath({mainHero_.EntityId(), mainHero_.HeroData().SlotIndex, mainHero_.HeroData().Faction});
}

}  // namespace battle
