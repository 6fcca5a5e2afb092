/*
 * Converts server messages into the parts of a stage and reads planned spawns from JSON.
 */
#include "metagame/progression/stages/stage_parts.h"

#include "base/json_fill.h"
#include "protocol/data_stage_config.pb.h"

namespace metagame {

// Copies the fields one to one; home and visitor values stay separate even where they are equal.
WaveConfig::WaveConfig(const protos::DataWaves& message)
    : Slot(message.slot()),
      Wave(message.wave()),
      InitialDelay(message.initialdelay()),
      SpawnDelay(message.spawndelay()),
      HomeTier(message.hometier()),
      HomeLevel(message.homelevel()),
      VisitorTier(message.visitortier()),
      VisitorLevel(message.visitorlevel()),
      Quantity(message.quantity()),
      EnemyId(message.enemyid()) {}

WaveDynamicEnemyConfig::WaveDynamicEnemyConfig(const protos::DataWaveDynamicEnemy& message)
    : OriginEnemyId(message.originenemyid()),
      OriginLevel(message.originlevel()),
      OriginTier(message.origintier()),
      DynamicEnemyId(message.dynamicenemyid()),
      DynamicLevel(message.dynamiclevel()),
      DynamicTier(message.dynamictier()),
      Quantity(message.quantity()),
      Ability(message.ability()) {}

// HeroTargetSpawnConfig keeps its fields private and lists none for the JSON reader, so a local
// record with the same names is filled first.
void FillValue(base::JsonValue json, HeroTargetSpawnConfig& spawn) {
    struct Planned {
        std::string TargetKey;
        IntVec2 SpawnPos;
        std::int32_t SpawnDelay = 0;
        FIELDS(TargetKey, SpawnPos, SpawnDelay)
    } planned;
    base::FillValue(json, planned);
    // Goes through the constructor because that is where Y is stretched: a planned Y of 50 becomes
    // 50 * 116 / 100 = 58, while X stays as it is. Filling the position directly would skip this
    // step.
    spawn = {planned.TargetKey, planned.SpawnPos, planned.SpawnDelay};
}

}  // namespace metagame
