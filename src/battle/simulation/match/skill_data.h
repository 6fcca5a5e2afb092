/*
 * Plain records for one skill: its metadata, the conditions that start and stop it, and its
 * effects, which can hold a target, a projectile, sub-skills and an override of the cast.
 * SkillData is the root and owns the whole tree by value. The structs check and convert nothing,
 * so a reader has to test the optionals and parse the decimal texts. All of them repeat their
 * fields in FIELDS in the order of declaration; keep both lists in step.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/record.h"

/// Skills as the hero configurations describe them. Fractions travel as decimal text; a value that isn't there means
/// "not limited" or "not changed".
namespace battle {

struct SkillTargetData {
    std::optional<std::string> TeamType;
    std::optional<std::string> AttribType;
    std::optional<std::string> Range;

    FIELDS(TeamType, AttribType, Range)
};

struct SkillProjectileData {
    std::optional<std::string> Type;
    std::optional<std::string> Shape;
    std::optional<std::string> ShapeValue;
    // Not optional, so an unset count can't be told from 0.
    int Cycles = 0;

    FIELDS(Type, Shape, ShapeValue, Cycles)
};

/// Changes to the attack figures of one cast.
struct CastOverride {
    std::optional<std::string> DamageMulti;
    std::optional<int> Penetration;
    std::optional<int> MultiCast;
    std::optional<int> ReCast;

    FIELDS(DamageMulti, Penetration, MultiCast, ReCast)
};

// Carries the four figures of CastOverride as fields of its own, so a figure added to one struct
// doesn't appear in the other.
struct SubSkillEffectData {
    std::optional<std::string> Id;
    std::optional<std::string> Key;
    std::optional<std::string> DamageMulti;
    std::optional<int> Penetration;
    std::optional<int> MultiCast;
    std::optional<int> ReCast;
    std::optional<std::string> Delay;
    bool AffectCurrent = false;

    FIELDS(Id, Key, DamageMulti, Penetration, MultiCast, ReCast, Delay, AffectCurrent)
};

struct SkillMetadata {
    std::optional<std::string> Id;
    std::optional<bool> IsUltimate;
    std::optional<bool> IsAutoAttack;
    std::optional<int> Priority;
    std::optional<int> Level;
    std::optional<std::string> Cooldown;
    std::optional<std::string> InitialCooldown;
    std::optional<std::string> FeedbackKey;
    std::optional<std::string> Description;

    FIELDS(Id, IsUltimate, IsAutoAttack, Priority, Level, Cooldown, InitialCooldown, FeedbackKey, Description)
};

struct SkillConditionData {
    std::optional<std::string> Type;
    std::optional<SkillTargetData> Target;
    std::optional<std::string> Key;
    // Absence has two levels here: the whole list can be missing, which differs from an empty
    // list, and a single entry can be missing too.
    std::optional<std::vector<std::optional<std::string>>> States;
    std::optional<std::vector<std::optional<std::string>>> Events;
    // The four bounds are independent: with AbsoluteMin at "10" and the others unset, only the
    // lower absolute side is limited.
    std::optional<std::string> AbsoluteMin;
    std::optional<std::string> AbsoluteMax;
    std::optional<std::string> PercentMin;
    std::optional<std::string> PercentMax;
    std::optional<std::string> Delay;

    FIELDS(Type, Target, Key, States, Events, AbsoluteMin, AbsoluteMax, PercentMin, PercentMax, Delay)
};

struct SkillEffectData {
    std::optional<std::string> Type;
    std::optional<SkillTargetData> Target;
    std::optional<SkillProjectileData> Projectile;
    std::optional<std::string> Key;
    std::optional<bool> UndoDisabled;
    std::optional<std::string> BaseValue;
    std::optional<std::string> AbsoluteValue;
    std::optional<std::string> PercentValue;
    std::optional<std::string> FeedbackKey;
    bool BooleanValue = false;
    std::optional<std::vector<SubSkillEffectData>> SubSkills;
    // The type needs its namespace because the member has the same name and hides it inside this
    // struct.
    std::optional<battle::CastOverride> CastOverride;

    FIELDS(Type, Target, Projectile, Key, UndoDisabled, BaseValue, AbsoluteValue, PercentValue, FeedbackKey,
           BooleanValue, SubSkills, CastOverride)
};

struct SkillData {
    std::optional<SkillMetadata> Metadata;
    std::optional<std::vector<SkillConditionData>> StartConditions;
    std::optional<std::vector<SkillConditionData>> StopConditions;
    std::optional<std::vector<SkillEffectData>> Effects;

    FIELDS(Metadata, StartConditions, StopConditions, Effects)
};

}  // namespace battle
