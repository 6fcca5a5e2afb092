/*
 * Drives one skill through its cycle of waiting, casting and being taken back. PreGameUpdate sets
 * the tick and prepares the conditions; Evaluate then handles a due stop before a due start. The
 * state is one active flag plus the ticks of the last cast and last stop, from which the cooldown
 * is counted. Effects do the work, and events tell the rest of the battle about each change.
 */
#include "battle/components/skills/skill.h"

#include <algorithm>
#include <stdexcept>
#include <string>

#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/events/match_events.h"
#include "battle/simulation/match/skill_data.h"

namespace battle {

namespace {

// The view points into the given string, so that string has to live as long as the skill keeps its
// id and feedback key.
std::string_view TextOf(const std::optional<std::string>& text) {
    return text ? std::string_view(*text) : std::string_view();
}

Fix64 SecondsOf(const std::optional<std::string>& text) {
    return text ? Fix64::Parse(*text) : Fix64::Zero;
}

// Rounds up so that a wait is never cut short: at 30 ticks per second, 0.25 seconds are 7.5 ticks
// and become 8.
int64_t CeilToTicks(Fix64 seconds) {
    return Ceiling(seconds * Constants::TicksPerSec).ToInt64();
}

const SkillMetadata& MetadataOf(const SkillData& data) {
    // Static because the skill keeps a reference to the result, which a local object wouldn't
    // outlive.
    static const SkillMetadata Nothing;
    return data.Metadata ? *data.Metadata : Nothing;
}

}  // namespace

// The try covers the member initializers too, so a number that fails to parse there also gets the
// skill's name. The handler may use only the parameters, since the members are already gone when
// it runs.
Skill::Skill(const SkillData& data, HeroComponent& owner, GameSimulation& simulation) try
    : metadata_(MetadataOf(data)),
      id_(TextOf(metadata_.Id)),
      feedbackKey_(TextOf(metadata_.FeedbackKey)),
      owner_(owner),
      isUltimate_(metadata_.IsUltimate.value_or(false)),
      isAutoAttack_(metadata_.IsAutoAttack.value_or(false)),
      cooldown_(SecondsOf(metadata_.Cooldown)),
      initialCooldownTicks_(CeilToTicks(SecondsOf(metadata_.InitialCooldown))),
      lastStopTick_(-CooldownTicks()) {
    const auto build = [&](const auto& conditions, Conditions& built) {
        if (!conditions) return;
        for (const SkillConditionData& condition : *conditions) {
            // A condition for which nothing is created is left out, and so doesn't hold the skill
            // back.
            if (auto made = CreateSkillCondition({condition, id_, owner, simulation})) built.push_back(std::move(made));
        }
    };
    build(data.StartConditions, startConditions_);
    build(data.StopConditions, stopConditions_);
    if (!data.Effects) return;
    for (const SkillEffectData& effect : *data.Effects) {
        if (auto made = CreateSkillEffect({effect, id_, isUltimate_, owner, simulation})) {
            effects_.push_back(std::move(made));
        }
    }
} catch (const std::exception& error) {
    throw std::invalid_argument("Skill \"" + std::string(TextOf(MetadataOf(data).Id)) + "\" of hero \"" +
                                std::string(owner.HeroData().HeroKey) + "\": " + error.what());
}

void Skill::Subscribe() {
    for (const auto& condition : startConditions_) condition->Subscribe(*this);
    for (const auto& condition : stopConditions_) condition->Subscribe(*this);
    // The handler holds a pointer to this skill, so the skill must stay at its address while
    // subscribed. Blocking prevents new casts only; an active skill can still be stopped.
    owner_.Events().Subscribe<OnSimulationStateChangedEvent>(
        [this, keep = ComponentRef<HeroComponent>(&owner_)](const OnSimulationStateChangedEvent& change) {
            isBlocked_ = HasAny(change.State, SimulationState::Ended);
        });
}

void Skill::PreGameUpdate(int tick) {
    // Set before the conditions run, since they may call Evaluate, which measures all waits
    // against this tick.
    currentTick_ = tick;
    for (const auto& condition : startConditions_) condition->PreSkillUpdate(tick);
    for (const auto& condition : stopConditions_) condition->PreSkillUpdate(tick);
}

bool Skill::Evaluate() {
    // Holds back stopping as well as starting; ForceCast doesn't look at it.
    if (currentTick_ < initialCooldownTicks_) return false;
    // Stopping comes first, so a skill whose cooldown is already over can stop and cast again in
    // the same call.
    if (ShouldDeactivate()) {
        Deactivate();
        UndoCast();
    }
    if (!ShouldActivate()) return false;
    Activate();
    DoCast(owner_.CastData());
    return true;
}

void Skill::ForceCast(const SkillCastData& cast) {
    if (isBlocked_ || isActivated_) return;
    // Marks the skill active before its effects run, so an Evaluate called from within them can't
    // start it a second time through ShouldActivate.
    Activate();
    DoCast(cast);
}

// Conditions are asked no further than needed: asking one can use it up.

bool Skill::ShouldActivate() {
    if (isBlocked_ || isActivated_) return false;
    // An auto attack counts from its cast, other skills from their stop. With a cooldown of 60
    // ticks, a cast at 100 and a stop at 130, an auto attack is ready at 160 and another skill at
    // 190. As lastStopTick_ starts at minus the cooldown, other skills are ready at tick 0, while
    // an auto attack first waits a full cooldown.
    const int64_t since = isAutoAttack_ ? lastCastTick_ : lastStopTick_;
    if (currentTick_ < since + CooldownTicks()) return false;
    // With no start conditions this is true, so the cooldown alone decides.
    return std::ranges::all_of(startConditions_, [](const auto& condition) { return condition->IsSatisfied(); });
}

bool Skill::ShouldDeactivate() {
    // With no stop conditions this is never true, and the skill stays active after its first cast.
    return isActivated_ &&
           std::ranges::any_of(stopConditions_, [](const auto& condition) { return condition->IsSatisfied(); });
}

void Skill::Activate() {
    isActivated_ = true;
    owner_.Events().Publish(owner_.EntityId(), currentTick_,
                            OnSkillActivateEvent{.EntityID = owner_.EntityId(), .SkillID = id_});
}

void Skill::Deactivate() {
    isActivated_ = false;
    lastStopTick_ = currentTick_;
    owner_.Events().Publish(owner_.EntityId(), currentTick_,
                            OnSkillDeactivateEvent{.EntityID = owner_.EntityId(), .SkillID = id_});
}

// Takes the cast data by value, so the change for an ultimate stays out of the caller's copy.
void Skill::DoCast(SkillCastData cast) {
    // An ultimate never multicasts.
    if (isUltimate_) cast.ApplyStatsModifier(0, std::nullopt, 1, std::nullopt);
    lastCastTick_ = currentTick_;
    for (const auto& effect : effects_) effect->DoCast(currentTick_, cast);
    owner_.Events().Publish(owner_.EntityId(), currentTick_,
                            OnSkillDoCastEvent{.EntityID = owner_.EntityId(),
                                               .Team = owner_.Team(),
                                               .Faction = owner_.HeroData().Faction,
                                               .SkillID = id_,
                                               .SkillLevel = metadata_.Level.value_or(1),
                                               .FeedbackKey = feedbackKey_,
                                               .IsUltimate = isUltimate_,
                                               .IsAutoAttack = isAutoAttack_,
                                               .Cooldown = Cooldown()});
}

// Runs after Deactivate, but lastCastTick_ is still that of the cast being undone: cast at 100 and
// undone at 130 gives a duration of 30.
void Skill::UndoCast() {
    for (const auto& effect : effects_) effect->UndoCast(currentTick_);
    owner_.Events().Publish(owner_.EntityId(), currentTick_,
                            OnSkillUndoCastEvent{.EntityID = owner_.EntityId(),
                                                 .SkillID = id_,
                                                 .FeedbackKey = feedbackKey_,
                                                 .IsUltimate = isUltimate_,
                                                 .TicksDuration = currentTick_ - lastCastTick_});
}

// Worked out anew at each call, so a changed attack rate also affects a wait in progress. Two
// attacks per second give 0.5 seconds.
Fix64 Skill::Cooldown() const {
    if (!isAutoAttack_) return cooldown_;
    // A hero that never attacks has an endless cooldown.
    const Fix64 attacksPerSec = owner_.Stats().AttacksPerSec;
    return attacksPerSec > Fix64::Zero ? 1 / attacksPerSec : Fix64::MaxValue;
}

int64_t Skill::CooldownTicks() const {
    return CeilToTicks(Cooldown());
}

void Skill::HashState(StateHash& hash) const {
    // The values fixed in the constructor are left out, as they don't change during the battle.
    hash.Add(isActivated_, isBlocked_, lastStopTick_, lastCastTick_);
    for (const auto& condition : startConditions_) condition->HashState(hash);
    for (const auto& condition : stopConditions_) condition->HashState(hash);
    for (const auto& effect : effects_) effect->HashState(hash);
}

}  // namespace battle
