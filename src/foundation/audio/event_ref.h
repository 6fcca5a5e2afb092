#pragma once

#include <cstdint>
#include <string_view>

namespace foundation {

// An audio event as a property of a component. View files write its name: clickSound="PLAY_SFX_TAB_TAP".
struct EventRef {
    std::uint32_t Value = 0;  // 0: no event
};
void Parse(std::string_view text, EventRef& value);

}  // namespace foundation
