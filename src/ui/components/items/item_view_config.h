#pragma once

#include <cstdint>

#include "base/named_enum.h"

namespace ui {

// How tiles show their items; flags, joined with |.
enum class ItemViewConfig : std::uint32_t {
    None = 0,
    ShowLevel = 1,
    UseResonatedLevel = 2,
    HideNewIcon = 8,
    IsSelected = 16,
    IsLocked = 32,
    DontResetScrollWhenItemGetterUpdate = 64,  // of an item box
    IsGrayscale = 128,
    HideAmount = 256,
    BigAmount = 512,
    DontShowHeroIntro = 1024,  // of an item box: holding a hero tells nothing
    ShowFactionGlow = 2048,
};
ENUM_FLAGS(ItemViewConfig)

}  // namespace ui
