#pragma once

#include "base/json_writer.h"
#include "battle/simulation/math/vec2.h"

namespace battle {

/// Fixed-point values become decimal text, so that nothing on the way rounds them.
template <std::same_as<Fix64> T>
void WriteJson(base::JsonWriter& writer, const T& value) {
    writer.Write(value.ToText());
}

template <std::same_as<Vec2> T>
void WriteJson(base::JsonWriter& writer, const T& value) {
    writer.OpenObject();
    writer.WriteMember("x", value.x);
    writer.WriteMember("y", value.y);
    writer.CloseObject();
}

}  // namespace battle
