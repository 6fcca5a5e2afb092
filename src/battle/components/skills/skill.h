#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "battle/components/skills/skill_condition.h"
#include "battle/components/skills/skill_effect.h"

namespace battle {

struct OnSimulationStateChangedEvent;
struct SkillData;

/// One rule of a hero: when its cooldown is over and all start conditions hold it casts its effects; as soon as one of
/// its stop conditions holds it takes them back.
class Skill {
public:
    /// `data` must outlive the skill. Throws std::invalid_argument, with the skill's id, for data that means nothing.
    Skill(const SkillData& data, HeroComponent& owner, GameSimulation& simulation);

    /// Starts to hear the battle's events.
    void Subscribe();

    bool IsUltimate() const { return isUltimate_; }

    void PreGameUpdate(int tick);
    void PostGameUpdate() { Evaluate(); }
    /// Stops or casts the skill if it is time; true when it was cast. Conditions call it at any moment of a tick.
    bool Evaluate();
    /// Casts without asking for cooldown or conditions, unless the skill is active or the match over.
    void ForceCast(const SkillCastData& cast);
    void HashState(StateHash& hash) const;

private:
    using Conditions = std::vector<std::unique_ptr<SkillCondition>>;

    bool ShouldActivate();
    bool ShouldDeactivate();
    void Activate();
    void Deactivate();
    void DoCast(SkillCastData cast);
    void UndoCast();
    /// Seconds; an auto attack's follows the hero's attack rate.
    Fix64 Cooldown() const;
    int64_t CooldownTicks() const;

    const SkillMetadata& metadata_;
    std::string_view id_;
    std::string_view feedbackKey_;
    HeroComponent& owner_;
    bool isUltimate_;
    bool isAutoAttack_;
    Fix64 cooldown_;
    int64_t initialCooldownTicks_;
    Conditions startConditions_;
    Conditions stopConditions_;
    std::vector<std::unique_ptr<SkillEffect>> effects_;

    bool isActivated_ = false;
    /// The match is over.
    bool isBlocked_ = false;
    int64_t lastStopTick_;
    int lastCastTick_ = 0;
    int currentTick_ = 0;
};

}  // namespace battle
