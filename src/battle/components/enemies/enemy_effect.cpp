/*
 * Gives status effects their common life: Start and Stop wrap the virtual StartInternal and
 * StopInternal and publish an event once the effect has done its work. Value and duration are
 * fixed on construction, already scaled by what the enemy's resistance lets through. The stat
 * variant applies a percentage on start and takes the same change back on stop.
 */
#include "battle/components/enemies/enemy_effect.h"

#include "battle/components/enemies/enemy_component.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/event_bus.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/events/enemy_events.h"

namespace battle {

EnemyEffect::EnemyEffect(EnemyComponent& enemy, const AttackEffectData& data, EffectFactors factors)
    : enemy_(enemy),
      data_(data),
      value_(data.EffectValue * factors.Value),
      duration_((Constants::TicksPerSec * data.EffectDuration * factors.Duration).ToInt()) {}

void EnemyEffect::Start(int tick) {
    startTick_ = tick;
    StartInternal(tick);
    enemy_.Events().Publish(
        enemy_.EntityId(), tick,
        OnEnemyEffectStartEvent{
            .EntityId = enemy_.EntityId(), .EffectType = Type(), .Scale = enemy_.EnemyData().Scale});
}

void EnemyEffect::Stop(int tick) {
    StopInternal(tick);
    enemy_.Events().Publish(enemy_.EntityId(), tick,
                            OnEnemyEffectStopEvent{.EntityId = enemy_.EntityId(), .EffectType = Type()});
}

// A value of 30 with sign -1 becomes a change of -30 percent.
StatEnemyEffect::StatEnemyEffect(EnemyComponent& enemy, const AttackEffectData& data, EffectFactors factors,
                                 Fix64Modifiable& stat, int sign)
    : EnemyEffect(enemy, data, factors), stat_(stat), change_{.Percent = EffectValue() * sign} {}

void StatEnemyEffect::StartInternal(int /*tick*/) {
    change_.Apply(stat_);
    // The enemy doesn't notice changed stats by itself, so it is told after both applying and
    // reverting.
    Enemy().OnStatsChanged();
}

void StatEnemyEffect::StopInternal(int /*tick*/) {
    change_.Revert(stat_);
    Enemy().OnStatsChanged();
}

void EnemyEffect::HashState(StateHash& hash) const {
    hash.Add(Type(), value_, duration_, startTick_);
}

}  // namespace battle
