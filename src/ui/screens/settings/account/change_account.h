#pragma once

#include <string>

#include "ui/framework/forward.h"

namespace ui {

// Starts the game anew as that player.
void ChangeAccount(UIContext& context, const std::string& playerId, const std::string& securityToken);

}  // namespace ui
