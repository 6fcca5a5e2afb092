#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "battle/simulation/data/team.h"
#include "engine/scene/component.h"

namespace battle {

class IEventSub;
class SimulationContext;

/// Plain copies of what is on the field, for whoever watches a battle while it is developed.
struct HeroStatsDebug {
    float BaseDamage = 0, AttacksPerSec = 0, AttackSpeed = 0, CritChance = 0, CritMultiplier = 0;
};
struct HeroSkillsDebug {
    std::string Id;
    bool Activated = false;
};
struct HeroDataDebug {
    std::string Id, HeroKey;
    battle::Team Team = battle::Team::Home;
    std::string Name;
    float Energy = 0;
    HeroStatsDebug Stats;
    std::vector<HeroSkillsDebug> Skills;
};
struct EnemyStatsDebug {
    int64_t HP = 0;
    float Damage = 0, AtkCooldown = 0, Speed = 0, Range = 0;
};
struct EnemyDataDebug {
    const std::string* Id = nullptr;
    battle::Team Team = battle::Team::Home;
    int Level = 0;
    EnemyStatsDebug Stats;
    /// From Burn to PullForce, by AttackEffectType - 1.
    std::array<bool, 11> Effects{};
};

/// Keeps the copies up to date. Does nothing until it is set up, and allocates nothing from frame to frame.
class MatchDebugController final : public engine::Component {
public:
    std::vector<HeroDataDebug> Heroes;
    std::vector<EnemyDataDebug> Enemies;
    bool UpdateEnemies = false;

    void Setup(const SimulationContext& context, IEventSub& futureEventBus);
    void ResetData();

    void OnLateUpdate() override { ResetData(); }

private:
    void SetActivated(std::size_t hero, std::string_view skill, bool activated);

    const SimulationContext* context_ = nullptr;
    std::vector<std::string> cachedIds_;
};

}  // namespace battle
