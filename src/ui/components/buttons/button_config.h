#pragma once

#include <cstdint>
#include <string_view>

#include "base/named_enum.h"

namespace ui {

// A button's role, which decides its look. View files write it in lower case: type="secondary".
// None keeps the look that the view file gave it. Disabled looks out of reach but still answers a tap, to say why.
NAMED_ENUM(ButtonType, std::int32_t, None = 0, Primary = 1, Secondary = 2, Tertiary = 3, InformationDark = 4,
           InformationLight = 5, PrimaryFlatIcon = 6, SecondaryFlatIcon = 7, TertiaryFlatIcon = 8, Premium = 10,
           DisabledLight = 98, Disabled = 99, SquaredPrimary = 101, SquaredSecondary = 102, SquaredTertiary = 103,
           SquaredDisabled = 199, Tab = 201, TabSelected = 202, TabDisabled = 203, GameplaySquared = 401,
           GameplaySquaredSelected = 402, GameplaySquaredDisabled = 403, ServerFilter = 411, ServerFilterSelected = 412,
           NoBgSquare = 501, Danger = 601)

struct ButtonConfig {
    ButtonType Type;
    std::string_view Face;  // one of the colours in assets/sprites/ui/variants.xml; empty: no background
    bool DarkContent;       // ink on a light face, instead of white with an outline
    bool HasHighlight;
    // What it looks like while selected and while not interactable; None: the same.
    ButtonType SelectedState, DisabledState;
};

// The first style for a type that has none.
const ButtonConfig& GetConfigForType(ButtonType type);

}  // namespace ui
