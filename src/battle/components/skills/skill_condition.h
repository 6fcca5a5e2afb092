#pragma once

#include <memory>
#include <string_view>

#include "battle/components/skills/skill_target.h"
#include "battle/simulation/core/event_bus.h"

namespace battle {

class Skill;
class StateHash;
struct SkillConditionData;
struct SkillMetadata;

/// A reason for a skill to start or to stop.
class SkillCondition {
public:
    /// What every condition is made from.
    struct Context {
        const SkillConditionData& Data;
        std::string_view SkillId;
        HeroComponent& Owner;
        GameSimulation& Simulation;
    };

    explicit SkillCondition(const Context& context);
    virtual ~SkillCondition() = default;

    /// With a target it holds when something passes the target and the condition holds for all that does.
    bool IsSatisfied();

    /// Starts to hear the events it depends on. When one of them makes the condition true it asks the skill to evaluate
    /// itself at once.
    virtual void Subscribe(Skill& /*skill*/) {}
    virtual void PreSkillUpdate(int /*tick*/) {}
    /// Adds what the next answers depend on.
    virtual void HashState(StateHash& hash) const = 0;

protected:
    HeroComponent& Owner() const { return owner_; }

    /// The answer without a target, and for targets that have none of their own.
    virtual bool Holds() = 0;
    virtual bool HoldsFor(const HeroComponent& /*hero*/) { return Holds(); }

    /// The listener keeps the owner in memory, and with it the condition.
    template <class Event, class Callback>
    void Listen(int16_t entityId, Callback callback) {
        owner_.Events().Subscribe<Event>(
            entityId, [keep = ComponentRef<HeroComponent>(&owner_), callback](const Event& event) { callback(event); });
    }
    template <class Event, class Callback>
    void Listen(Callback callback) {
        Listen<Event>(GameEntity::UndefinedId, std::move(callback));
    }

private:
    HeroComponent& owner_;
    Rng& rng_;
    SkillTarget target_;
};

/// Builds a condition; nothing for the kinds that stand for none. Throws std::invalid_argument for names and numbers
/// that don't exist.
std::unique_ptr<SkillCondition> CreateSkillCondition(const SkillCondition::Context& context);

}  // namespace battle
