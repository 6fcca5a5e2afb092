#pragma once

#include <string_view>

#include "engine/core/geometry.h"
#include "engine/views/value.h"

namespace ui {

// A colour as view files write it: "gold", "ink/0.5".
inline engine::Color ThemeColor(std::string_view name) {
    return engine::ParseValue<engine::Color>(name);
}

}  // namespace ui
