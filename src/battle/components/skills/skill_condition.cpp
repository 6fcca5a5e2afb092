/*
 * Answers whether a skill may start or has to stop. IsSatisfied puts the question to the derived
 * class, once if there is no target and otherwise for what the target selects. Some conditions
 * only look at the present state, while others keep flags, counts or ticks that their listeners
 * change between two questions. Those need Subscribe to be called once and PreSkillUpdate before
 * the skills of a tick are evaluated. CreateSkillCondition picks the class by the type named in
 * the data.
 */
#include "battle/components/skills/skill_condition.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "battle/components/skills/skill.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/events/enemy_events.h"
#include "battle/simulation/events/hero_events.h"
#include "battle/simulation/events/projectile_events.h"
#include "battle/simulation/events/skill_events.h"
#include "battle/simulation/match/skill_data.h"
#include "battle/simulation/math/interval.h"

namespace battle {

SkillCondition::SkillCondition(const Context& context)
    : owner_(context.Owner),
      rng_(context.Simulation.Rng()),
      target_(context.Data.Target, context.Owner, context.Simulation.EntityPool()) {}

// The result starts as false, so a target that finds nobody makes the condition fail. Heroes are
// asked through HoldsFor, enemies and barriers through Holds. The callback returns the answer so
// that the walk ends at the first false; going on would let a later target overwrite it.
bool SkillCondition::IsSatisfied() {
    if (target_.SelectsNothing()) return Holds();
    bool result = false;
    const SkillReach reach{.Range = *owner_.HeroData().Range, .Position = owner_.Position()};
    target_.ForEach(reach, rng_, [&]<class Component>(const Component& component) {
        if constexpr (std::is_same_v<Component, HeroComponent>) {
            result = HoldsFor(component);
        } else {
            result = Holds();
        }
        return result;
    });
    return result;
}

namespace {

NAMED_ENUM(SkillConditionType, int32_t, None, WaitInput, AlwaysTrue, AlwaysFalse, TrueOnce, OnEvent, Energy,
           StopAfterDelay, StopAfterDelayStat, HasTarget, BarrierHit)

NAMED_ENUM(SkillEventType, int32_t, None, EnemyHit, BarrierHit, AutoAttack)

/// Always gives the same answer. Together with a target it holds when there is one.
class AlwaysBooleanSkillCondition final : public SkillCondition {
public:
    AlwaysBooleanSkillCondition(const Context& context, bool isSatisfied)
        : SkillCondition(context), isSatisfied_(isSatisfied) {}
    // There is nothing to add, as the answer is fixed when the condition is built.
    void HashState(StateHash& /*hash*/) const override {}

private:
    bool Holds() override { return isSatisfied_; }

    bool isSatisfied_;
};

/// Holds the first time it is asked.
class TrueOnceBooleanSkillCondition final : public SkillCondition {
public:
    using SkillCondition::SkillCondition;
    void HashState(StateHash& hash) const override { hash.Add(isChecked_); }

private:
    // exchange returns the old flag and sets it, so the first call gives true and later ones give
    // false. Asking is what uses it up, whether or not the skill then casts.
    bool Holds() override { return !std::exchange(isChecked_, true); }

    bool isChecked_ = false;
};

/// Holds for heroes whose energy lies within bounds; it needs a target that selects heroes.
class EnergySkillCondition final : public SkillCondition {
public:
    explicit EnergySkillCondition(const Context& context)
        : SkillCondition(context),
          absolute_(Bounds(context.Data.AbsoluteMin, context.Data.AbsoluteMax)),
          percent_(Bounds(context.Data.PercentMin, context.Data.PercentMax)) {}
    void HashState(StateHash& /*hash*/) const override {}

private:
    // A bound that the data leaves out keeps the default of Interval.
    static Interval Bounds(const std::optional<std::string>& min, const std::optional<std::string>& max) {
        Interval result;
        if (min) result.Min = Fix64::Parse(*min);
        if (max) result.Max = Fix64::Parse(*max);
        return result;
    }

    // This is the answer without a target and for targets that aren't heroes, where there is no
    // hero whose energy could be measured.
    bool Holds() override { return false; }
    bool HoldsFor(const HeroComponent& hero) override {
        // Both intervals have to contain the energy. The second one compares a fraction, not a
        // number up to 100: a hero with 30 of 120 energy is measured as 0.25.
        return absolute_.Contains(hero.Energy()) && percent_.Contains(hero.Energy() / hero.MaxEnergy());
    }

    Interval absolute_;
    Interval percent_;
};

/// Holds from an event to the start of the next tick, unless the skill casts on it.
class OnEventSkillCondition final : public SkillCondition {
public:
    explicit OnEventSkillCondition(const Context& context) : SkillCondition(context) {
        // Without a list of events nothing is listened to, and the condition stays false.
        if (!context.Data.Events) return;
        for (const auto& event : *context.Data.Events) events_.push_back(ToEnum<SkillEventType>(event.value_or("")));
    }

    void Subscribe(Skill& skill) override {
        for (const SkillEventType event : events_) {
            switch (event) {
                case SkillEventType::EnemyHit:
                    // No entity id is given to Listen, so the callback itself checks whose
                    // projectile it was.
                    Listen<OnProjectileHitEnemyEvent>([this, &skill](const OnProjectileHitEnemyEvent& hit) {
                        Hear(hit.HeroId == Owner().EntityId(), skill);
                    });
                    break;
                case SkillEventType::BarrierHit:
                    Listen<OnBarrierHitEvent>(
                        [this, &skill](const OnBarrierHitEvent& hit) { Hear(hit.Team == Owner().Team(), skill); });
                    break;
                case SkillEventType::AutoAttack:
                    Listen<OnAttackEvent>([this, &skill](const OnAttackEvent& attack) {
                        // Only the first block of an auto attack counts, so a chain of three
                        // blocks is heard as one event.
                        Hear(attack.EntityID == Owner().EntityId() && attack.Type == AttackType::AutoAttack &&
                                 attack.IsFirstChainBlock,
                             skill);
                    });
                    break;
                default:
                    break;
            }
        }
    }
    void PreSkillUpdate(int /*tick*/) override { isSatisfied_ = false; }
    void HashState(StateHash& hash) const override { hash.Add(isSatisfied_); }

private:
    bool Holds() override { return isSatisfied_; }

    void Hear(bool isMatch, Skill& skill) {
        // The flag has to be set before Evaluate, because the skill may ask this very condition
        // while it evaluates itself. If it doesn't cast, the flag stays up, and even an event that
        // doesn't match makes the skill try again within the same tick.
        isSatisfied_ = isSatisfied_ || isMatch;
        // A cast uses the event up.
        if (isSatisfied_) isSatisfied_ = !skill.Evaluate();
    }

    std::vector<SkillEventType> events_;
    bool isSatisfied_ = false;
};

/// Holds when the skill was cast long enough ago. The time is given, or is the value of one of the hero's stats when it
/// casts.
class StopAfterDelaySkillCondition final : public SkillCondition {
public:
    StopAfterDelaySkillCondition(const Context& context, bool isStat) : SkillCondition(context), id_(context.SkillId) {
        if (isStat) {
            const std::string_view key = context.Data.Key ? std::string_view(*context.Data.Key) : std::string_view();
            // Keeps a pointer to the stat rather than its value, so each cast reads what the stat
            // is worth at that moment.
            stat_ = &Owner().Stats().GetModifiable(key);
        } else {
            delay_ = Fix64::Parse(context.Data.Delay.value_or(""));
            // DelayInTicks reads delay_, so this must come after the parsing. Until the first cast
            // the time runs from tick 0; with a stat it starts out as already over.
            satisfiedAtTick_ = DelayInTicks();
        }
    }

    void Subscribe(Skill& /*skill*/) override {
        Listen<OnSkillDoCastEvent>(Owner().EntityId(), [this](const OnSkillDoCastEvent& cast) {
            // The end is fixed at the cast, so a later change of the stat doesn't move it.
            if (cast.SkillID == id_) satisfiedAtTick_ = currentTick_ + DelayInTicks();
        });
    }
    // The cast listener counts from this tick. If it were set after the skills of a tick had cast,
    // their delay would start from the tick before.
    void PreSkillUpdate(int tick) override { currentTick_ = tick; }
    void HashState(StateHash& hash) const override { hash.Add(satisfiedAtTick_); }

private:
    bool Holds() override { return currentTick_ >= satisfiedAtTick_; }
    int64_t DelayInTicks() const {
        // Rounds up so that the delay is never cut short. At 30 ticks per second, 0.25 seconds are
        // 7.5 ticks and become 8.
        return Ceiling((stat_ ? stat_->Value() : delay_) * Constants::TicksPerSec).ToInt64();
    }

    // This is only a view, so the text of the skill's id must outlive the condition.
    std::string_view id_;
    const Fix64Modifiable* stat_ = nullptr;
    Fix64 delay_;
    int64_t satisfiedAtTick_ = 0;
    int currentTick_ = -1;
};

/// Holds once the owner's barrier has taken a number of hits since the skill was cast.
class BarrierHitSkillCondition final : public SkillCondition {
public:
    // The number of hits is read from the Delay field of the data and is not a time here.
    explicit BarrierHitSkillCondition(const Context& context)
        : SkillCondition(context),
          id_(context.SkillId),
          hitCount_(Fix64::Parse(context.Data.Delay.value_or("")).ToInt()) {}

    void Subscribe(Skill& skill) override {
        Listen<OnSkillDoCastEvent>(Owner().EntityId(), [this](const OnSkillDoCastEvent& cast) {
            if (cast.SkillID != id_) return;
            isCounting_ = true;
            currentHitCount_ = 0;
        });
        Listen<OnSkillUndoCastEvent>(Owner().EntityId(), [this](const OnSkillUndoCastEvent& undo) {
            // Stops the counting but keeps the count, which goes back to 0 only at the next cast.
            if (undo.SkillID == id_) isCounting_ = false;
        });
        Listen<OnBarrierHitEvent>([this, &skill](const OnBarrierHitEvent& hit) {
            // The count goes up only if the two checks before it pass. With a hit count of 3, the
            // third hit makes the skill evaluate itself; a fourth raises the count to 4 without
            // asking again, while Holds stays true.
            if (isCounting_ && hit.Team == Owner().Team() && ++currentHitCount_ == hitCount_) skill.Evaluate();
        });
    }
    void HashState(StateHash& hash) const override { hash.Add(currentHitCount_, isCounting_); }

private:
    bool Holds() override { return currentHitCount_ >= hitCount_; }

    std::string_view id_;
    int hitCount_;
    int currentHitCount_ = 0;
    bool isCounting_ = false;
};

}  // namespace

std::unique_ptr<SkillCondition> CreateSkillCondition(const SkillCondition::Context& context) {
    using enum SkillConditionType;
    switch (ToEnum<SkillConditionType>(context.Data.Type.value_or(""))) {
        case AlwaysTrue:
        // Needs no class of its own: with a target, a condition that is always true holds exactly
        // when the target finds something.
        case HasTarget:
            return std::make_unique<AlwaysBooleanSkillCondition>(context, true);
        case AlwaysFalse:
            return std::make_unique<AlwaysBooleanSkillCondition>(context, false);
        case TrueOnce:
            return std::make_unique<TrueOnceBooleanSkillCondition>(context);
        case OnEvent:
            return std::make_unique<OnEventSkillCondition>(context);
        case Energy:
            return std::make_unique<EnergySkillCondition>(context);
        case StopAfterDelay:
            return std::make_unique<StopAfterDelaySkillCondition>(context, false);
        case StopAfterDelayStat:
            return std::make_unique<StopAfterDelaySkillCondition>(context, true);
        case BarrierHit:
            return std::make_unique<BarrierHitSkillCondition>(context);
        // These kinds give a null pointer, which the caller has to expect.
        case None:
        case WaitInput:
            break;
    }
    return nullptr;
}

}  // namespace battle
