#pragma once

#include <string>

#include "ui/framework/controller.h"

namespace ui {

// Shows a player's public profile, with their campaign team, over a screen. Does nothing while that screen is busy.
Task<> OpenProfile(Controller& from, std::string playerId);

}  // namespace ui
