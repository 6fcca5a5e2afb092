#pragma once

#include <cstdint>
#include <limits>

#include "engine/motion/name_id.h"

/// The names by which the battle moves its models.
namespace battle::AnimationConstants {

namespace EnemyHashesTrigger {
inline constexpr int32_t None = std::numeric_limits<int32_t>::min();
inline constexpr int32_t TakeDamage = engine::NameId("TakeDamage").value;
inline constexpr int32_t Dead = engine::NameId("Dead").value;
inline constexpr int32_t Attack = engine::NameId("Attack").value;
inline constexpr int32_t PrepareAttack = engine::NameId("PrepareAttack").value;
inline constexpr int32_t Walk = engine::NameId("Walk").value;
inline constexpr int32_t Idle = engine::NameId("Idle").value;
inline constexpr int32_t FinishAttack = engine::NameId("FinishAttack").value;
}  // namespace EnemyHashesTrigger

namespace HeroHashesBool {
inline constexpr int32_t LevelUp = engine::NameId("LevelUp").value;
inline constexpr int32_t MuteEvents = engine::NameId("MuteEvents").value;
}  // namespace HeroHashesBool

/// Equal names have equal ids, whoever they belong to.
namespace HeroHashesTrigger {
inline constexpr int32_t Dead = EnemyHashesTrigger::Dead;
inline constexpr int32_t Attack = EnemyHashesTrigger::Attack;
inline constexpr int32_t Idle = EnemyHashesTrigger::Idle;
}  // namespace HeroHashesTrigger

/// How the match has ended, for whoever is still on the field.
namespace EndTrigger {
inline constexpr int32_t Victory = engine::NameId("Victory").value;
inline constexpr int32_t Defeat = engine::NameId("Defeat").value;
}  // namespace EndTrigger

/// The float parameter that sets the pace of walking.
inline constexpr int32_t Speed = 0;

}  // namespace battle::AnimationConstants
