#pragma once

#include <string>

#include "ui/components/input/smart_input_field.h"

namespace ui {

// The rules of a field for a guild's name.
inline SmartInputField::Options GuildNameInput(std::string name) {
    return {.Text = std::move(name),
            .Placeholder = "enter_guild_name",
            .MaxCharactersMessage = "club_name_up_to_n_characters",
            .MinCharacters = 3,
            .MaxCharacters = 12,
            .EnableSpecialCharacters = false,
            .ShowClearButton = false};
}

}  // namespace ui
