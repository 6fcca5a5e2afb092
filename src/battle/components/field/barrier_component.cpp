/*
 * Keeps the hit points and shields of a team's base. Enemy attacks arrive through the subscription
 * made in Awake and use up a shield or hit points, while healing may go past the maximum and
 * PreGameUpdate wears the surplus down. The maximum is summed afresh from the heroes' stats, so a
 * drop in these can turn ordinary hit points into surplus.
 */
#include "battle/components/field/barrier_component.h"

#include <algorithm>
#include <limits>

#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/event_bus.h"
#include "battle/simulation/core/game_entity.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/data/hero_stats.h"
#include "battle/simulation/events/enemy_events.h"

namespace battle {

namespace {

// Callers do their sums in 64 bits, so a large heal or hit ends at a bound instead of overflowing.
int ToHitPoints(int64_t value) {
    return static_cast<int>(std::clamp<int64_t>(value, 0, std::numeric_limits<int>::max()));
}

}  // namespace

BarrierComponent::BarrierComponent(const battle::BarrierData& data, std::vector<std::shared_ptr<HeroStats>> heroStats)
    : data_(data), heroStats_(std::move(heroStats)), hitPoints_(MaxHP()) {}

int BarrierComponent::MaxHP() const {
    Fix64 total = BarrierData().FixedHP;
    for (const auto& stats : heroStats_) total += stats->Hp;
    return total.ToInt();
}

Fix64 BarrierComponent::HpPercent() const {
    const int max = MaxHP();
    return max == 0 ? Fix64::Zero : Clamp01(Fix64(hitPoints_) / max);
}

int BarrierComponent::OverHp() const {
    return ToHitPoints(int64_t{hitPoints_} - MaxHP());
}

void BarrierComponent::IncreaseHp(int amount) {
    // With a maximum of 100, healing 80 at 150 gives 200, not 230.
    hitPoints_ = ToHitPoints(std::min(int64_t{hitPoints_} + amount, int64_t{2} * MaxHP()));
}

void BarrierComponent::IncreaseHpPercent(Fix64 share) {
    IncreaseHp((share * MaxHP()).ToInt());
}

void BarrierComponent::DecreaseHp(int amount) {
    hitPoints_ = ToHitPoints(int64_t{hitPoints_} - amount);
}

void BarrierComponent::AddShieldCount(int count) {
    shieldCount_ += count;
}

void BarrierComponent::Awake() {
    Events().Subscribe<&BarrierComponent::OnEnemyAttack>(this);
}

void BarrierComponent::PreGameUpdate(int /*tick*/, int /*tickReal*/) {
    const int excess = OverHp();
    if (excess < 1) return;
    const Fix64 max = MaxHP();
    const Fix64 share = max == Fix64::Zero ? Fix64::Zero : excess / max;
    // The loss grows with the square of the surplus share, so a large surplus drains quickly and a
    // small one lingers.
    const Fix64 left = share * (1 - Fix64::Ln2 * share * Constants::BarrierOverHealDecayFactor);
    hitPoints_ = ToHitPoints(int64_t{MaxHP()} + (max * left).ToInt());
}

void BarrierComponent::HashState(StateHash& hash) const {
    hash.Add(hitPoints_, shieldCount_);
}

void BarrierComponent::OnEnemyAttack(const OnEnemyAttackEvent& attack) {
    if (attack.TargetId != EntityId()) return;
    // The test sees the count before it drops: 1 blocks the hit and leaves 0, while 0 lets it
    // through and leaves -1.
    const bool hasShield = shieldCount_-- > 0;
    // Goes out before the hit points fall and carries the full damage even when a shield takes it.
    Events().Publish(EntityId(), Tick(),
                     OnBarrierHitEvent{.EntityId = EntityId(),
                                       .EnemyId = attack.EntityId,
                                       .Team = attack.Team,
                                       .Damage = attack.DamageToBase,
                                       .HasShield = hasShield});
    if (!hasShield) DecreaseHp(attack.DamageToBase);
}

}  // namespace battle
