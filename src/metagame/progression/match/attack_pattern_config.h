#pragma once

#include <string>
#include <vector>

#include "base/ordered_map.h"
#include "metagame/progression/stages/stage_parts.h"

namespace base {
class JsonValue;
}

namespace metagame {

// The shapes of attacks: fields of the grid around the hero.
struct AttackPatternConfig {
    // Throws std::out_of_range.
    const std::vector<IntVec2>& GetAttackPattern(const std::string& id) const { return Patterns.At(id); }

    base::OrderedMap<std::string, std::vector<IntVec2>> Patterns;
};
void FillValue(base::JsonValue json, AttackPatternConfig& config);

}  // namespace metagame
