/*
 * Listens to the damage that enemies receive and adds up the part that comes from this hero, in
 * total and on bosses.
 */
#pragma once

#include "battle/simulation/core/event_bus.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/events/enemy_events.h"

namespace battle {

/// Damage that a hero has dealt.
struct HeroDamage {
    int64_t Total = 0;
    int64_t OnBosses = 0;
};

/// Adds up the damage that a hero deals.
class HeroStatisticsComponent final : public GameComponent {
public:
    const HeroDamage& Damage() const { return damage_; }

    void Awake() override { Events().Subscribe<&HeroStatisticsComponent::OnEnemyReceiveDamage>(this); }
    void HashState(StateHash& hash) const override { hash.Add(damage_.Total, damage_.OnBosses); }

private:
    void OnEnemyReceiveDamage(const OnEnemyReceiveDamageEvent& hit) {
        if (hit.HeroId != EntityId()) return;
        damage_.Total += hit.Damage;
        // Damage on a boss counts in both sums: 100 on a boss and 50 on another enemy give a Total
        // of 150 and an OnBosses of 100.
        if (hit.IsBoss) damage_.OnBosses += hit.Damage;
    }

    HeroDamage damage_;
};

}  // namespace battle
