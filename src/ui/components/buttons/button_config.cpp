/*
 * Maps a button's role to its look through a constant table that is searched by type. The selected
 * and disabled columns name further rows of the same table, so the look of a state is found by a
 * second lookup. SmartButton takes that step once and doesn't follow the chain: a selected
 * Tertiary gets the blue Secondary row, and not the orange Primary one that Secondary names in
 * turn. A state that is None has no row to go to and means that the role's own row stays in use.
 */
#include "ui/components/buttons/button_config.h"

#include <algorithm>

namespace ui {

namespace {

using B = ButtonType;

// clang-format off
constexpr ButtonConfig ButtonConfigs[] = {
    // type                      face      dark   gleam  selected                    disabled
    {B::Primary,                 "Orange", false, true,  B::None,                    B::Disabled},
    {B::Secondary,               "Blue",   false, true,  B::Primary,                 B::Disabled},
    {B::Tertiary,                "White",  true,  false, B::Secondary,               B::Disabled},
    {B::Premium,                 "Purple", false, true,  B::None,                    B::Disabled},
    {B::Danger,                  "Red",    false, true,  B::None,                    B::Disabled},
    {B::InformationDark,         "Dark",   false, false, B::None,                    B::None},
    {B::InformationLight,        "White",  true,  false, B::None,                    B::None},
    {B::PrimaryFlatIcon,         "Orange", false, false, B::None,                    B::Disabled},
    {B::SecondaryFlatIcon,       "Blue",   false, false, B::None,                    B::Disabled},
    {B::TertiaryFlatIcon,        "White",  true,  false, B::None,                    B::Disabled},
    {B::DisabledLight,           "Grey",   false, false, B::None,                    B::None},
    {B::Disabled,                "Grey",   false, false, B::None,                    B::None},
    {B::SquaredPrimary,          "Orange", false, true,  B::None,                    B::SquaredDisabled},
    {B::SquaredSecondary,        "Blue",   false, true,  B::SquaredPrimary,          B::SquaredDisabled},
    {B::SquaredTertiary,         "White",  true,  false, B::SquaredSecondary,        B::SquaredDisabled},
    {B::SquaredDisabled,         "Grey",   false, false, B::None,                    B::None},
    {B::Tab,                     "Dark",   false, false, B::TabSelected,             B::TabDisabled},
    {B::TabSelected,             "Blue",   false, true,  B::None,                    B::None},
    {B::TabDisabled,             "Grey",   false, false, B::None,                    B::None},
    {B::GameplaySquared,         "Dark",   false, false, B::GameplaySquaredSelected, B::GameplaySquaredDisabled},
    {B::GameplaySquaredSelected, "Green",  false, true,  B::None,                    B::None},
    {B::GameplaySquaredDisabled, "Grey",   false, false, B::None,                    B::None},
    {B::ServerFilter,            "White",  true,  false, B::ServerFilterSelected,    B::Disabled},
    {B::ServerFilterSelected,    "Blue",   false, true,  B::None,                    B::None},
    {B::NoBgSquare,              "",       false, false, B::None,                    B::None},
};
// clang-format on

}  // namespace

const ButtonConfig& GetConfigForType(ButtonType type) {
    // Rows are matched by their Type and not by position: Premium has the value 10 but stands
    // fourth. Apart from the first row, their order is free.
    const auto* found = std::ranges::find(ButtonConfigs, type, &ButtonConfig::Type);
    // The first row doubles as the fallback, so Primary has to stay on top. None has no row and
    // would come out orange here, which is why SmartButton checks for it before it asks. The
    // reference points into the static table and stays valid.
    return found == std::end(ButtonConfigs) ? ButtonConfigs[0] : *found;
}

}  // namespace ui
