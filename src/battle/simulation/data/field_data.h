#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "battle/simulation/data/field_types.h"
#include "battle/simulation/data/team.h"
#include "battle/simulation/math/vec2.h"

/// What stands on the field at the start, or arrives on a timetable.
namespace battle {

struct EnemyData;

/// Enemies of one kind that leave a portal one after the other.
struct EnemySampleData {
    EnemySampleData(std::shared_ptr<EnemyData> homeEnemy, std::shared_ptr<EnemyData> visitorEnemy, int wave,
                    int initialDelayMs, int spawnDelayMs, int quantity);

    /// Sent against the home team and against the visitors; either can be absent.
    std::shared_ptr<EnemyData> HomeEnemyData;
    std::shared_ptr<EnemyData> VisitorEnemyData;
    int Wave;
    /// Ticks from the wave's start to the first enemy.
    int InitialDelayTick;
    /// Ticks between enemies.
    int SpawnDelayTick;
    int Quantity;
};

struct EnemyPortalData {
    /// Sorts the samples by wave.
    EnemyPortalData(Vec2 origin, std::vector<EnemySampleData> samples);

    Vec2 Origin;
    std::vector<EnemySampleData> Samples;
    int NumberOfEnemies = 0;
};

struct BarrierData {
    battle::Team Team = battle::Team::Home;
    /// The barrier's own hit points; its heroes add theirs.
    int FixedHP = 0;
    Vec2 Position;
};

struct PropData {
    std::string_view PropKey;
    std::string_view AssetKey;
    battle::PropType PropType = battle::PropType::Barrel;
    battle::Team Team = battle::Team::Home;
    int64_t HitPoints = 0;
    Fix64 Speed;
    Fix64 DamagePercent;
    Fix64 Radius;
    bool IsInvincible = false;
    PropPrizeType PrizeType = PropPrizeType::None;
    std::string_view PrizeKey;
    int PrizeValue = 0;
};

/// An enemy or prop that a shooter run places at a given time.
struct HeroTargetSpawnData {
    /// Key of the enemy or prop.
    std::string_view TargetKey;
    /// Milliseconds from the start of the run.
    int SpawnDelay = 0;
    Fix64 SpawnPosX;
    Fix64 SpawnPosY;
};

}  // namespace battle
