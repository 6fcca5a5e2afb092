#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/record.h"
#include "metagame/heroes/tier_type.h"

namespace base {
class JsonValue;
}
namespace protos {
class DataWaveDynamicEnemy;
class DataWaves;
}  // namespace protos

// What stages are put together from.
namespace metagame {

struct IntVec2 {
    std::int32_t X = 0;
    std::int32_t Y = 0;
    bool operator==(const IntVec2&) const = default;
    FIELDS(X, Y)
};

// Enemies of one kind that come out of one portal in one wave.
struct WaveConfig {
    WaveConfig() = default;
    explicit WaveConfig(const protos::DataWaves& message);

    std::int32_t Slot = 0;
    std::int32_t Wave = 0;
    std::int32_t InitialDelay = 0;
    std::int32_t SpawnDelay = 0;
    std::int32_t HomeTier = 0;
    std::int32_t HomeLevel = 0;
    std::int32_t VisitorTier = 0;  // of those that walk towards the opposing team
    std::int32_t VisitorLevel = 0;
    std::int32_t Quantity = 0;
    std::string EnemyId;
    FIELDS(Slot, Wave, InitialDelay, SpawnDelay, HomeTier, HomeLevel, VisitorTier, VisitorLevel, Quantity, EnemyId)
};

// An enemy that brings others.
struct WaveDynamicEnemyConfig {
    WaveDynamicEnemyConfig() = default;
    explicit WaveDynamicEnemyConfig(const protos::DataWaveDynamicEnemy& message);

    std::string OriginEnemyId;
    std::int32_t OriginLevel = 0;
    std::int32_t OriginTier = 0;
    std::string DynamicEnemyId;
    std::int32_t DynamicLevel = 0;
    std::int32_t DynamicTier = 0;
    std::int32_t Quantity = 0;
    std::string Ability;
    FIELDS(OriginEnemyId, OriginLevel, OriginTier, DynamicEnemyId, DynamicLevel, DynamicTier, Quantity, Ability)
};

struct PropConfig {
    std::string PropId;
    std::string AssetKey;
    std::string Type;
    std::int32_t Hp = 0;
    std::int32_t Speed = 0;
    std::int32_t DamagePercent = 0;
    std::int32_t Radius = 0;
    bool IsInvincible = false;
    std::string PrizeType;
    std::string PrizeKey;
    std::int32_t PrizeValue = 0;
    FIELDS(PropId, AssetKey, Type, Hp, Speed, DamagePercent, Radius, IsInvincible, PrizeType, PrizeKey, PrizeValue)
};

// Something that appears before the heroes of a shooter run.
class HeroTargetSpawnConfig {
public:
    HeroTargetSpawnConfig() = default;
    // Positions are planned on a field that is a little shorter than the one that is played on.
    HeroTargetSpawnConfig(std::string targetKey, IntVec2 spawnPos, std::int32_t spawnDelay)
        : targetKey_(std::move(targetKey)), spawnPos_{spawnPos.X, spawnPos.Y * 116 / 100}, spawnDelay_(spawnDelay) {}

    const std::string& TargetKey() const { return targetKey_; }
    std::int32_t SpawnDelay() const { return spawnDelay_; }
    const IntVec2& SpawnPos() const { return spawnPos_; }

private:
    std::string targetKey_;
    IntVec2 spawnPos_;
    std::int32_t spawnDelay_ = 0;
};
void FillValue(base::JsonValue json, HeroTargetSpawnConfig& spawn);

// A hero of an opponent; one without an id is an empty place.
struct StageHeroGearConfig {
    std::string GearKey;
    std::int32_t Exp = 0;
    std::string Faction;
    FIELDS(GearKey, Exp, Faction)
};
struct SimpleHeroConfig {
    std::string Id;  // the hero's key
    TierType Tier = TierType::X;
    std::int32_t Level = 0;
    bool IsResonated = false;
    std::vector<StageHeroGearConfig> Gears;
    FIELDS(Id, Tier, Level, IsResonated, Gears)
};

// Enemies that come together where the server puts stages together itself.
struct ClusterEnemyConfig {
    std::string EnemyID;
    std::int32_t InitialDelay = 0;
    std::int32_t SpawnDelay = 0;
    std::int32_t Quantity = 0;
    std::int32_t DeltaLevel = 0;
    std::int32_t DeltaTier = 0;
    FIELDS(EnemyID, InitialDelay, SpawnDelay, Quantity, DeltaLevel, DeltaTier)
};

}  // namespace metagame
