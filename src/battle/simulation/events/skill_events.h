/*
 * Carries what listeners and the JSON form learn about a skill: that it was activated or
 * deactivated, cast or undone, the last two both for the skill as a whole and for a single effect.
 * Texts are held as views, and an effect's data by pointer, so a record owns little more than its
 * lists of target ids. The feedback key of an effect isn't stored but read through that pointer
 * when asked for.
 */
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "base/record.h"
#include "battle/simulation/core/recycler.h"
#include "battle/simulation/data/team.h"
#include "battle/simulation/match/skill_data.h"
#include "battle/simulation/math/fix64.h"

/// Published under the id of the hero that has the skill.
namespace battle {

using EntityIds = std::vector<int16_t, Recycling<int16_t>>;

struct OnSkillActivateEvent {
    int16_t EntityID = -1;
    std::string_view SkillID;

    FIELDS(EntityID, SkillID)
};

struct OnSkillDeactivateEvent {
    int16_t EntityID = -1;
    std::string_view SkillID;

    FIELDS(EntityID, SkillID)
};

/// Follows the records of all its effects.
struct OnSkillDoCastEvent {
    int16_t EntityID = -1;
    battle::Team Team = battle::Team::Home;
    std::string_view Faction;
    std::string_view SkillID;
    int SkillLevel = 1;
    std::string_view FeedbackKey;
    bool IsUltimate = false;
    bool IsAutoAttack = false;
    /// Seconds.
    Fix64 Cooldown;

    FIELDS(EntityID, Team, Faction, SkillID, SkillLevel, FeedbackKey, IsUltimate, IsAutoAttack, Cooldown)
};

// Has no team, faction or level; a listener that needs them must keep them from the record of the
// cast.
struct OnSkillUndoCastEvent {
    int16_t EntityID = -1;
    std::string_view SkillID;
    std::string_view FeedbackKey;
    bool IsUltimate = false;
    /// Since the cast.
    int TicksDuration = 0;

    FIELDS(EntityID, SkillID, FeedbackKey, IsUltimate, TicksDuration)
};

// SkillEffectData starts as null and has to be set before FeedbackKey or UndoDisabled is called,
// as both follow it unchecked.
struct OnSkillEffectDoCastEvent {
    int16_t OwnerId = -1;
    std::string_view SkillID;
    /// Belongs to the battle's SimulationData.
    const battle::SkillEffectData* SkillEffectData = nullptr;
    /// Whom the effect reached, in order.
    EntityIds TargetHeroIds;
    EntityIds TargetEnemiesIds;
    EntityIds TargetBarriersIds;
    bool IsUltimate = false;

    // An effect without a key gives an empty view. The result doesn't depend on the record's own
    // lifetime.
    std::string_view FeedbackKey() const {
        return SkillEffectData->FeedbackKey ? *SkillEffectData->FeedbackKey : std::string_view();
    }
    // An effect that doesn't set the flag counts as one that can be undone.
    bool UndoDisabled() const { return SkillEffectData->UndoDisabled.value_or(false); }

    // The results of FeedbackKey and UndoDisabled are derived, so they aren't listed as fields of
    // the record.
    FIELDS(OwnerId, SkillID, SkillEffectData, TargetHeroIds, TargetEnemiesIds, TargetBarriersIds, IsUltimate)
};

/// Never published for an effect that can't be undone.
struct OnSkillEffectUndoCastEvent {
    int16_t OwnerId = -1;
    std::string_view SkillID;
    const battle::SkillEffectData* SkillEffectData = nullptr;
    EntityIds TargetHeroIds;
    EntityIds TargetEnemiesIds;
    EntityIds TargetBarriersIds;
    bool IsUltimate = false;
    /// Since the last cast.
    int TicksDuration = 0;

    // As in the cast's record, SkillEffectData must be set first.
    std::string_view FeedbackKey() const {
        return SkillEffectData->FeedbackKey ? *SkillEffectData->FeedbackKey : std::string_view();
    }

    FIELDS(OwnerId, SkillID, SkillEffectData, TargetHeroIds, TargetEnemiesIds, TargetBarriersIds, IsUltimate,
           TicksDuration)
};

}  // namespace battle
