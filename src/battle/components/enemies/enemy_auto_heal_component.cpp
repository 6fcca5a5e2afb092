/*
 * Watches an enemy's hit points and, once they fall below a percentage, stops it and heals it at
 * intervals until a duration is over. GameUpdate holds both phases, told apart by healActive_,
 * which is never reset, so an enemy starts healing at most once.
 */
#include "battle/components/enemies/enemy_auto_heal_component.h"

#include "battle/components/enemies/enemy_component.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/event_bus.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/events/enemy_events.h"

namespace battle {

namespace {

/// More than any slow or boost leaves: the speed's lower bound makes it a standstill.
constexpr StatChange Standstill{.Percent = -100};

/// Rounds to nearest, halves to even. Bosses have more hit points than a Fix64 can hold.
int64_t RoundedShare(int64_t hitPoints, Fix64 share) {
    __extension__ typedef __int128 Int128;
    const Int128 product = static_cast<Int128>(hitPoints) * share.Raw();
    const auto whole = static_cast<int64_t>(product >> Fix64::FractionalPlaces);
    // The mask keeps 32 bits, which fits the shift above as long as Fix64 has 32 fractional
    // places.
    const Fix64 fraction = Fix64::FromRaw(static_cast<int64_t>(product & 0xFFFFFFFF));
    // The lowest bit of `whole` goes into Round and out again so that halves see the right parity:
    // 5.5 becomes 5 + Round(1.5) - 1 = 6, and 4.5 becomes 4 + Round(0.5) = 4.
    return whole + Round((whole & 1) + fraction).ToInt64() - (whole & 1);
}

}  // namespace

EnemyAutoHealComponent::EnemyAutoHealComponent(EnemyComponent& enemy, int autoHealPercent)
    : enemy_(enemy),
      autoHealPercent_(autoHealPercent),
      healAmount_(RoundedShare(enemy.HP().MaxHp, Constants::EnemyAutoHealTotalPercent)) {}

void EnemyAutoHealComponent::GameUpdate(int tick, int /*tickReal*/) {
    if (!enemy_.IsAlive()) return;
    if (!healActive_) {
        if (enemy_.HP().HpPercent() >= autoHealPercent_) return;
        healActive_ = true;
        // Both count from now, so the first heal comes one cooldown later, not in this tick.
        startTick_ = lastHealTick_ = tick;
        Standstill.Apply(enemy_.Stats().Speed);
        Events().Publish(
            EntityId(), tick,
            OnEnemyAbilityStartEvent{
                .EntityId = EntityId(), .AbilityType = EnemyAbilityType::AutoHeal, .Scale = enemy_.EnemyData().Scale});
        Events().Subscribe<&EnemyAutoHealComponent::OnUnspawn>(EntityId(), this);
        return;
    }
    if (tick >= lastHealTick_ + Constants::EnemyAutoHealCooldownTicks) {
        lastHealTick_ = tick;
        enemy_.HP().Heal(healAmount_);
    }
    // Checked after healing, so a heal due on the last tick still happens.
    if (tick >= startTick_ + Constants::EnemyAutoHealDurationTicks) {
        SetEnabled(false);
        Standstill.Revert(enemy_.Stats().Speed);
        PublishStop();
    }
}

void EnemyAutoHealComponent::PublishStop() {
    Events().Publish(EntityId(), Tick(),
                     OnEnemyAbilityStopEvent{.EntityId = EntityId(), .AbilityType = EnemyAbilityType::AutoHeal});
}

void EnemyAutoHealComponent::HashState(StateHash& hash) const {
    hash.Add(healActive_, startTick_, lastHealTick_);
}

}  // namespace battle
