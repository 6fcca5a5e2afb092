/*
 * Keeps each setting of an attack block optional, so that one left out can be told from a zero or
 * an empty text. Kinds, shapes and triggers stay plain text here; the struct neither checks nor
 * converts them. MatchHero stores these blocks in AttackChain, and its two other chains pick from
 * them by index.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/record.h"

namespace battle {

/// One attack block as the hero configuration describes it.
struct HeroAttackBlockModel {
    std::optional<float> Duration;
    std::optional<float> Delay;
    std::optional<float> ProjectileSpeed;
    std::optional<int> Multicast;
    std::optional<int> Recast;
    std::optional<std::string> DisplacementType;
    std::optional<int> Penetration;
    std::optional<float> PenetrationDecayMult;
    std::optional<float> HpMult;
    std::optional<float> DamageMult;
    std::optional<float> CritChanceMult;
    std::optional<float> CritMultiplierMult;
    std::optional<std::string> Shape;
    std::optional<float> ShapeValue;
    std::optional<std::string> AffectCurrent;
    std::optional<std::string> OriginType;
    std::optional<std::string> TargetType;
    std::optional<std::string> RangeType;
    std::optional<std::string> MovementType;
    std::optional<std::string> CollisionType;
    std::optional<std::string> CustomBehaviourType;
    /// The four lists run side by side: an effect, its chance, duration and value.
    std::optional<std::vector<std::optional<std::string>>> Effects;
    // Entries are text and can be absent one by one, which keeps later ones in place: if just the
    // second of two effects has a chance, this list holds an absent entry, then that chance.
    std::optional<std::vector<std::optional<std::string>>> EffectsChance;
    std::optional<std::vector<std::optional<std::string>>> EffectsDuration;
    std::optional<std::vector<std::optional<std::string>>> EffectsValue;
    std::optional<std::string> FeedbackKey;
    /// Names separated by blanks or commas.
    std::optional<std::string> EndTrigger;
    std::optional<std::string> NextTrigger;

    // A new field has to be listed here too, or the JSON form of a match lacks it.
    FIELDS(Duration, Delay, ProjectileSpeed, Multicast, Recast, DisplacementType, Penetration, PenetrationDecayMult,
           HpMult, DamageMult, CritChanceMult, CritMultiplierMult, Shape, ShapeValue, AffectCurrent, OriginType,
           TargetType, RangeType, MovementType, CollisionType, CustomBehaviourType, Effects, EffectsChance,
           EffectsDuration, EffectsValue, FeedbackKey, EndTrigger, NextTrigger)
};

}  // namespace battle
