#pragma once

#include <memory>
#include <optional>
#include <string_view>

#include "battle/simulation/core/game_component.h"
#include "battle/simulation/data/hero_data.h"
#include "battle/simulation/math/hit_points.h"
#include "battle/simulation/math/rng.h"

namespace battle {

class GameSimulation;
class HeroEnergyComponent;
struct HeroDamage;
struct OnAttackEvent;
struct OnEnemyDiedEvent;
struct OnPreAttackEvent;
struct SkillCastData;

/// A hero on the field. It gains energy from its auto attacks and kills and spends it on its ultimate; attacks, skills
/// and statistics are components of their own.
class HeroComponent : public GameComponent {
public:
    HeroComponent(std::shared_ptr<battle::HeroData> data, GameSimulation& simulation);

    battle::HeroData& HeroData() const { return *data_; }
    battle::Team Team() const { return data_->Team; }
    HeroStats& Stats() const { return *data_->Stats; }
    GameConfigCollection& Configs() const { return HeroData().Configs; }
    battle::Rng& Rng() { return rng_; }
    HitPoints& HP() { return hp_; }
    const HitPoints& HP() const { return hp_; }
    bool IsAlive() const { return hp_.IsAlive(); }

    HeroEnergyComponent& EnergyComponent() const { return *energy_; }
    Fix64 Energy() const;
    Fix64 MaxEnergy() const;
    int EnergyFullCount() const;
    bool HasFullEnergy() const { return Energy() >= MaxEnergy(); }

    /// The share of the auto-attack interval still to run: 1 right after an attack, 0 when the next one is due.
    Fix64 Cooldown() const;
    /// The hero as a caster at this moment.
    SkillCastData CastData() const;
    /// The current value of a stat by its lower-case name. Throws std::invalid_argument for another text.
    Fix64 GetStat(std::string_view name) const;

    /// Casts the skill that goes with the hero's ultimate.
    void ForceUltimateSkill();
    /// Fires the ultimate attack.
    void DoUltimate();
    /// Nothing for a hero without statistics.
    const HeroDamage* Damage() const;

    void Awake() override;
    void HashState(StateHash& hash) const override;

protected:
    GameSimulation& Simulation() const { return simulation_; }

private:
    void OnEnemyDied(const OnEnemyDiedEvent& died);
    void OnPreAttack(const OnPreAttackEvent& attack);
    void OnAttack(const OnAttackEvent& attack);

    std::shared_ptr<battle::HeroData> data_;
    GameSimulation& simulation_;
    battle::Rng rng_;
    HitPoints hp_;
    HeroEnergyComponent* energy_ = nullptr;
    int lastAutoAttackTick_;
};

/// Ticks between two auto attacks. Nothing for a hero whose attacks per second are 0 or less: it never attacks.
std::optional<Fix64> AutoAttackInterval(const HeroStats& stats);

}  // namespace battle
