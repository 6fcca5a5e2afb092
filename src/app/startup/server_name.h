#pragma once

#include <string>

#include "app/game_options.h"

namespace app {

// Under which name this device keeps its account and settings for the server that `game` leads to. Each server has its
// own, so that none gets to see another's token. A certificate stands for its server whatever address that has today;
// what was kept under the address until 2026-12-27 is taken over.
std::string NameOfServer(const GameOptions& game, const std::string& dataFolder);

}  // namespace app
