#include "ui/components/buttons/button_config.h"

#include <algorithm>
#include "engine/views/value.h"

namespace ui {

using namespace engine;

namespace {

using B = ButtonType;

// clang-format off
constexpr ButtonConfig ButtonConfigs[] = {
    // type, its name                                       face      dark   gleam  selected                    disabled
    {B::Primary,                 "Primary",                 "Orange", false, true,  B::None,                    B::Disabled},
    {B::Secondary,               "Secondary",               "Blue",   false, true,  B::Primary,                 B::Disabled},
    {B::Tertiary,                "Tertiary",                "White",  true,  false, B::Secondary,               B::Disabled},
    {B::Premium,                 "Premium",                 "Purple", false, true,  B::None,                    B::Disabled},
    {B::Danger,                  "Danger",                  "Red",    false, true,  B::None,                    B::Disabled},
    {B::InformationDark,         "InformationDark",         "Dark",   false, false, B::None,                    B::None},
    {B::InformationLight,        "InformationLight",        "White",  true,  false, B::None,                    B::None},
    {B::PrimaryFlatIcon,         "PrimaryFlatIcon",         "Orange", false, false, B::None,                    B::Disabled},
    {B::SecondaryFlatIcon,       "SecondaryFlatIcon",       "Blue",   false, false, B::None,                    B::Disabled},
    {B::TertiaryFlatIcon,        "TertiaryFlatIcon",        "White",  true,  false, B::None,                    B::Disabled},
    {B::DisabledLight,           "DisabledLight",           "Grey",   false, false, B::None,                    B::None},
    {B::Disabled,                "Disabled",                "Grey",   false, false, B::None,                    B::None},
    {B::SquaredPrimary,          "SquaredPrimary",          "Orange", false, true,  B::None,                    B::SquaredDisabled},
    {B::SquaredSecondary,        "SquaredSecondary",        "Blue",   false, true,  B::SquaredPrimary,          B::SquaredDisabled},
    {B::SquaredTertiary,         "SquaredTertiary",         "White",  true,  false, B::SquaredSecondary,        B::SquaredDisabled},
    {B::SquaredDisabled,         "SquaredDisabled",         "Grey",   false, false, B::None,                    B::None},
    {B::Tab,                     "Tab",                     "Dark",   false, false, B::TabSelected,             B::TabDisabled},
    {B::TabSelected,             "TabSelected",             "Blue",   false, true,  B::None,                    B::None},
    {B::TabDisabled,             "TabDisabled",             "Grey",   false, false, B::None,                    B::None},
    {B::GameplaySquared,         "GameplaySquared",         "Dark",   false, false, B::GameplaySquaredSelected, B::GameplaySquaredDisabled},
    {B::GameplaySquaredSelected, "GameplaySquaredSelected", "Green",  false, true,  B::None,                    B::None},
    {B::GameplaySquaredDisabled, "GameplaySquaredDisabled", "Grey",   false, false, B::None,                    B::None},
    {B::ServerFilter,            "ServerFilter",            "White",  true,  false, B::ServerFilterSelected,    B::Disabled},
    {B::ServerFilterSelected,    "ServerFilterSelected",    "Blue",   false, true,  B::None,                    B::None},
    {B::NoBgSquare,              "NoBgSquare",              "",       false, false, B::None,                    B::None},
    {B::None,                    "None",                    "",       false, false, B::None,                    B::None},
};
// clang-format on

}  // namespace

void Parse(std::string_view text, ButtonType& type) {
    const auto* found = std::ranges::find_if(
        ButtonConfigs, [text](const ButtonConfig& config) { return SameEnumName(config.Name, text); });
    if (found == std::end(ButtonConfigs)) {
        throw ValueError("'" + std::string(text) + "' is no role of a button, such as primary, secondary or danger");
    }
    type = found->Type;
}

const ButtonConfig& GetConfigForType(ButtonType type) {
    const auto* found = std::ranges::find(ButtonConfigs, type, &ButtonConfig::Type);
    return found == std::end(ButtonConfigs) ? ButtonConfigs[0] : *found;
}

}  // namespace ui
