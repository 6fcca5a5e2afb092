#pragma once

#include <optional>
#include <string>

#include "base/ordered_map.h"

namespace base {
class JsonValue;
}

namespace metagame {

// Figures that rule every battle: decimal numbers by their names.
struct GameplayConfig {
    // Throws std::out_of_range or std::invalid_argument when there is no such number.
    float GetConfigValue(const std::string& name) const;

    base::OrderedMap<std::string, std::optional<std::string>> Values;
};
void FillValue(base::JsonValue json, GameplayConfig& config);

}  // namespace metagame
