/*
 * Lets minions copy the main hero's attack. SetMinions picks them from the followers and has to be
 * called again when the group changes, since the list is kept between shots. A cast or an attack
 * event first goes through the base class for the hero itself and is then repeated per minion.
 */
#include "battle/components/heroes/hero_shooter_attack_component.h"

#include "battle/components/heroes/hero_shooter_component.h"
#include "battle/simulation/core/event_bus.h"
#include "battle/simulation/events/hero_events.h"

namespace battle {

void HeroShooterAttackComponent::SetMinions(const std::vector<ComponentRef<HeroComponent>>& followers) {
    minions_.clear();
    for (const auto& follower : followers) {
        if (!follower->Entity()->HasComponent<HeroAttackComponent>()) minions_.push_back(follower);
    }
}

bool HeroShooterAttackComponent::DoProjectileCast(const std::shared_ptr<ProjectileData>& data,
                                                  const HeroTargetWrapper& target) {
    // When the hero's own projectile can't be cast, the minions don't shoot either. They share the
    // target that was chosen for the hero, but each clone gets its minion's position. A minion's
    // failed cast doesn't change the result.
    if (!HeroAttackComponent::DoProjectileCast(data, target)) return false;
    for (std::size_t i = 0; i < minions_.size(); ++i) {
        HeroAttackComponent::DoProjectileCast(data->Clone(minions_[i]->Position()), target);
    }
    return true;
}

void HeroShooterAttackComponent::OnAttackEventPublish(AttackType type, int blockIndex, const HeroTargetWrapper& target,
                                                      const AttackBlockData& block) {
    HeroAttackComponent::OnAttackEventPublish(type, blockIndex, target, block);
    for (std::size_t i = 0; i < minions_.size(); ++i) {
        const int16_t id = minions_[i]->EntityId();
        // Under the minion's id the event reaches the minion's own OnAttack handler, which
        // restarts its cooldown on the first block of an auto attack.
        Events().Publish(id, Tick(),
                         OnAttackEvent{.EntityID = id,
                                       .Team = Hero().Team(),
                                       .Faction = Hero().HeroData().Faction,
                                       .Type = type,
                                       .IsFirstChainBlock = blockIndex == 0,
                                       .ProjectileDir = target.Direction(),
                                       .FeedbackKey = block.FeedbackKey});
    }
}

}  // namespace battle
