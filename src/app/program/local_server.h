#pragma once

#include <atomic>
#include <cstdint>

#include "app/game_options.h"
#include "engine/core/event.h"
#include "server/game_server.h"

namespace app {

// The server that the game brings along: in this process, for this machine alone, with its data in the device's folder.
class LocalServer {
public:
    // Where a script turns the game's clock, the server's goes with it, and its chance is the same in every run.
    explicit LocalServer(bool isScripted);

    // The options with this server in them.
    GameOptions Serve(GameOptions options) const;
    // Makes the key to the player's club anew if it was lost or damaged: the club lies on this very device.
    void LetOwnerIn();

private:
    server::ServerOptions Options(bool isScripted);

    std::atomic<std::int64_t> scriptedMilliseconds_ = 0;
    engine::Subscription frames_;
    server::GameServer server_;
};

}  // namespace app
