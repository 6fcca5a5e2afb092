/*
 * Ends the finish line when a hero with the main component touches it; other heroes only cause the
 * base contact event. Its life hangs on a flag, so lost hit points don't end it.
 */
#include "battle/components/props/prop_finish_line_component.h"

#include "battle/components/heroes/hero_component.h"
#include "battle/components/heroes/hero_shooter_main_component.h"
#include "battle/simulation/core/state_hash.h"

namespace battle {

void PropFinishLineComponent::CollidedWithHero(HeroComponent& hero) {
    PropComponent::CollidedWithHero(hero);
    if (!hero.Entity()->HasComponent<HeroShooterMainComponent>()) return;
    isAlive_ = false;
    PublishDestroyed(hero.EntityId());
}

void PropFinishLineComponent::HashState(StateHash& hash) const {
    PropComponent::HashState(hash);
    hash.Add(isAlive_);
}

}  // namespace battle
