#pragma once

#include <string>

#include "ui/framework/controller.h"

namespace ui {

// Shows a player's public profile, over a screen; without a deck, with their campaign team.
// Does nothing while that screen is busy.
Task<> OpenProfile(Controller& from, std::string playerId, std::string deckKey = {});

}  // namespace ui
