#pragma once

#include "app/game.h"
#include "server/game_server.h"

namespace app {

// The server that the game brings along: in this process, for this machine alone, with its data in the device's folder.
class LocalServer {
public:
    // Tells the options where it is.
    explicit LocalServer(GameOptions& options);

private:
    server::GameServer server_;
};

}  // namespace app
