/*
 * Keeps a hero's hit points, energy and auto-attack timing, and hands its stats to skills as a
 * snapshot. Awake adds the energy component and subscribes the handlers that feed it, so it has to
 * run before an enemy's death or an attack can count. The attack events then move the bar and the
 * time of the last auto attack, from which Cooldown is worked out. Attacks, skills and statistics
 * are looked up on the entity when needed, so a hero can lack them.
 */
#include "battle/components/heroes/hero_component.h"

#include "battle/components/heroes/hero_attack_component.h"
#include "battle/components/heroes/hero_energy_component.h"
#include "battle/components/heroes/hero_statistics_component.h"
#include "battle/components/skills/skill_cast_data.h"
#include "battle/components/skills/skill_component.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/data/simulation_data.h"
#include "battle/simulation/events/enemy_events.h"
#include "battle/simulation/events/hero_events.h"

namespace battle {

std::optional<Fix64> AutoAttackInterval(const HeroStats& stats) {
    if (stats.AttacksPerSec <= Fix64::Zero) return std::nullopt;
    return Constants::TicksPerSec / stats.AttacksPerSec;
}

// data_ takes over the pointer first, so the later initialisers read through HeroData() and
// Stats() and not through the moved-from parameter. Hit points round up: 100.2 becomes 101. The
// last attack is set one interval back: with 20 ticks between attacks it is -20, and Cooldown
// starts at 0.
HeroComponent::HeroComponent(std::shared_ptr<battle::HeroData> data, GameSimulation& simulation)
    : data_(std::move(data)),
      simulation_(simulation),
      rng_(simulation.SimulationData().Seed + static_cast<uint64_t>(HeroData().SlotIndex)),
      hp_(Ceiling(Stats().Hp).ToInt()),
      lastAutoAttackTick_((-AutoAttackInterval(Stats()).value_or(0)).ToInt()) {}

void HeroComponent::Awake() {
    energy_ = &Entity()->AddComponent<HeroEnergyComponent>(HeroData());
    Events().Subscribe<&HeroComponent::OnEnemyDied>(this);
    Events().Subscribe<&HeroComponent::OnPreAttack>(EntityId(), this);
    Events().Subscribe<&HeroComponent::OnAttack>(EntityId(), this);
}

void HeroComponent::HashState(StateHash& hash) const {
    hash.Add(hp_, Energy(), rng_.CurrentValue(), lastAutoAttackTick_);
    base::ForEachField(Stats(), [&](std::string_view, const Fix64Modifiable& stat) { hash.Add(stat); });
}

Fix64 HeroComponent::Energy() const {
    return energy_ ? energy_->Energy() : Fix64::Zero;
}

Fix64 HeroComponent::MaxEnergy() const {
    return energy_ ? HeroEnergyComponent::MaxEnergy : Fix64::Zero;
}

int HeroComponent::EnergyFullCount() const {
    return energy_ ? energy_->EnergyFullCount() : 0;
}

// Multiplying by the rate avoids a division by it, so a hero with a rate of 0 stays at 1. With 20
// ticks between attacks and the last one at tick 100, tick 110 gives 1 + (100 - 110) / 20 = 0.5.
Fix64 HeroComponent::Cooldown() const {
    return Clamp01(1 + Stats().AttacksPerSec * (Fix64(lastAutoAttackTick_) - Tick()) / Constants::TicksPerSec);
}

SkillCastData HeroComponent::CastData() const {
    const HeroStats& stats = Stats();
    return {.Tick = Tick(),
            .EntityId = EntityId(),
            .EntityType = CasterType::Hero,
            .Position = Position(),
            .FactionBonus = HeroData().FactionBonus,
            .Range = HeroData().Range.get(),
            .Stats = {.Damage = stats.Damage,
                      .AttacksSpeed = stats.AttackSpeed,
                      .CritChance = stats.CritChance,
                      .CritMultiplier = stats.CritMultiplier,
                      .Penetration = stats.Penetration.ToInt(),
                      .PenetrationDecay = stats.PenetrationDecay,
                      .MultiCast = stats.MultiCast.ToInt(),
                      .ReCast = stats.ReCast.ToInt()}};
}

Fix64 HeroComponent::GetStat(std::string_view name) const {
    return Stats().GetModifiable(name);
}

void HeroComponent::ForceUltimateSkill() {
    if (auto* skills = Entity()->GetComponent<SkillComponent>()) skills->ForceUltimateSkill(CastData());
}

void HeroComponent::DoUltimate() {
    if (auto* attack = Entity()->GetComponent<HeroAttackComponent>()) attack->DoUltimate();
}

const HeroDamage* HeroComponent::Damage() const {
    const auto* statistics = Entity()->GetComponent<HeroStatisticsComponent>();
    return statistics ? &statistics->Damage() : nullptr;
}

void HeroComponent::OnEnemyDied(const OnEnemyDiedEvent& died) {
    if (died.HeroId != EntityId()) return;
    // The gain grows with the enemy's base hit points, and Add cuts off what goes beyond a full
    // bar.
    energy_->Add(Stats().EnergyRecovery * Constants::EnergyPerKill *
                 (died.EnemyBaseHP / Constants::EnergyHpNormalizer));
}

void HeroComponent::OnPreAttack(const OnPreAttackEvent& attack) {
    // The energy is gone even when the ultimate then finds no target.
    if (attack.Type == AttackType::Ultimate && attack.IsFirstChainBlock) energy_->Add(-MaxEnergy());
}

void HeroComponent::OnAttack(const OnAttackEvent& attack) {
    // Later blocks of the same chain neither give energy nor restart the cooldown, so a chain
    // counts as one attack however many blocks it runs.
    if (attack.Type != AttackType::AutoAttack || !attack.IsFirstChainBlock) return;
    energy_->Add(Stats().EnergyRecovery * Constants::EnergyPerAutoAttack);
    lastAutoAttackTick_ = Tick();
}

}  // namespace battle
