#pragma once

#include <optional>
#include <string>

#include "base/record.h"

namespace battle {

/// A player's action as it is recorded in the match report and played back in a replay.
struct InputData {
    /// "AttackUltimate", "SkillUltimate" or "BuffSelection".
    std::optional<std::string> Type;
    /// The tick at which it acts.
    int Tick = 0;
    /// The hero's entity id, or the buff's index.
    std::optional<std::string> Param1;
    /// The buff's target key.
    std::optional<std::string> Param2;
    std::optional<std::string> Param3;

    FIELDS(Type, Tick, Param1, Param2, Param3)
};

}  // namespace battle
