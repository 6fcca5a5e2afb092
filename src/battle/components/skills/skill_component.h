#pragma once

#include <memory>
#include <vector>

#include "battle/simulation/core/game_component.h"

namespace battle {

class GameSimulation;
class HeroComponent;
class Skill;
struct HeroData;
struct SkillCastData;

/// The skills of one hero.
class SkillComponent final : public GameComponent {
public:
    SkillComponent(HeroComponent& owner, GameSimulation& simulation);
    ~SkillComponent() override;

    /// Casts the hero's first ultimate skill at once, whatever its conditions.
    void ForceUltimateSkill(const SkillCastData& cast);

    /// Throws std::invalid_argument for a hero whose skills couldn't be built. Heroes that join during a battle are
    /// checked with this before it starts.
    static void Check(const HeroData& hero, HeroComponent& standIn, GameSimulation& simulation);

    void Awake() override;
    void PreGameUpdate(int tick, int tickReal) override;
    void PostGameUpdate(int tick, int tickReal) override;
    void HashState(StateHash& hash) const override;

private:
    HeroComponent& owner_;
    GameSimulation& simulation_;
    std::vector<std::unique_ptr<Skill>> skills_;
};

}  // namespace battle
