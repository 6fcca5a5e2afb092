/*
 * Adds two reactions to the basic prop: damage to heroes that touch it and a prize once shots have
 * destroyed it. Both overrides run the base method first, so its events go out before the barrel's
 * own effects. The prize goes through the first shooter hero in the pool, which must carry the
 * main component.
 */
#include "battle/components/props/prop_barrel_component.h"

#include <algorithm>

#include "battle/components/heroes/hero_shooter_component.h"
#include "battle/components/heroes/hero_shooter_main_component.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/events/hero_events.h"

namespace battle {

void PropBarrelComponent::CollidedWithHero(HeroComponent& hero) {
    PropComponent::CollidedWithHero(hero);
    // Contact is reported in every tick it lasts, so without this list a hero would be hurt again
    // each tick. The base event above is still published each time.
    if (std::ranges::find(hurtHeroIds_, hero.EntityId()) != hurtHeroIds_.end()) return;
    hurtHeroIds_.push_back(hero.EntityId());
    // DamagePercent is a fraction of the hit points the hero has now, not of its maximum: 0.25 on
    // a hero with 200 asks for 50 damage.
    hero.HP().TakeDamage((hero.HP().Hp * PropData().DamagePercent).ToInt64());
    if (!hero.IsAlive()) {
        Events().Publish(hero.EntityId(), Tick(), OnHeroDiedEvent{.EntityId = hero.EntityId(), .Team = hero.Team()});
    }
}

void PropBarrelComponent::ReceiveHit(ProjectileComponent& projectile, int penetrationCount) {
    PropComponent::ReceiveHit(projectile, penetrationCount);
    // Tested after the base call because that is where the damage is applied.
    if (!IsAlive()) GivePrize();
}

void PropBarrelComponent::GivePrize() {
    const auto& heroes = Simulation().EntityPool().HeroShooterComponents();
    auto* mainHero = heroes.empty() ? nullptr : heroes[0]->Entity()->GetComponent<HeroShooterMainComponent>();
    // With no shooter hero, or a first one without the main component, the prize is dropped.
    if (!mainHero) return;
    switch (PropData().PrizeType) {
        case PropPrizeType::PrizeHero:
            mainHero->AddHero(PropData().PrizeKey);
            break;
        case PropPrizeType::PrizeMinion:
            mainHero->AddMinions(PropData().PrizeValue);
            break;
        case PropPrizeType::PrizeMinion1:
            // The numbered types carry their count in the type itself and ignore PrizeValue.
            mainHero->AddMinions(1);
            break;
        case PropPrizeType::PrizeMinion2:
            mainHero->AddMinions(2);
            break;
        case PropPrizeType::PrizeMinion3:
            mainHero->AddMinions(3);
            break;
        case PropPrizeType::PrizeUpgrade:
            mainHero->UpgradeStats();
            break;
        default:
            break;
    }
}

}  // namespace battle
