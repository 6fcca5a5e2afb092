#pragma once

#include "app/game_options.h"

namespace app {

// Logs this device's player in without a screen, and prints what that brought: the player, and how much each cache
// holds. Without a host, on the game's own server. Throws when there is no log-in.
void LogInOnly(GameOptions options);

}  // namespace app
