#pragma once

#include <cstdint>
#include <string_view>

#include "base/record.h"
#include "battle/simulation/data/field_types.h"
#include "battle/simulation/data/team.h"
#include "battle/simulation/math/vec2.h"

/// Published under the prop's id unless it is said otherwise.
namespace battle {

/// Published under the spawner's id.
struct OnPropSpawnedEvent {
    int16_t EntityId = -1;
    battle::Team Team = battle::Team::Home;
    std::string_view AssetKey;
    Vec2 InitialPosition;

    FIELDS(EntityId, Team, AssetKey, InitialPosition)
};

struct OnPropUnspawnedEvent {
    int16_t EntityId = -1;
    battle::Team Team = battle::Team::Home;

    FIELDS(EntityId, Team)
};

struct OnPropCollidedWithHeroEvent {
    int16_t EntityId = -1;
    int16_t HeroId = -1;

    FIELDS(EntityId, HeroId)
};

/// A fence gains a hit point with every hit, and says so here.
struct OnPropReceiveDamageEvent {
    int16_t EntityId = -1;
    int16_t HeroId = -1;
    /// After the hit.
    int64_t HP = 0;
    int Damage = 0;

    FIELDS(EntityId, HeroId, HP, Damage)
};

struct OnPropDestroyedEvent {
    int16_t EntityId = -1;
    int16_t HeroId = -1;
    std::string_view AssetKey;
    battle::PropType PropType = battle::PropType::Barrel;

    FIELDS(EntityId, HeroId, AssetKey, PropType)
};

/// Follows a fence's OnPropDestroyedEvent; the main hero gets a minion for each hit point.
struct OnPropFenceDestroyedEvent {
    int16_t EntityId = -1;
    int64_t HitPoints = 0;

    FIELDS(EntityId, HitPoints)
};

}  // namespace battle
