#pragma once

#include <memory>

#include "app/game_options.h"

namespace engine {
class Host;
}
namespace metagame {
class MetagameProvider;
class MetagameRequestQueue;
}  // namespace metagame
namespace session {
class IMetagameClient;
}
namespace ui {
class SceneWireframe;
}

namespace app {

// The whole game on a host: it starts when it is made, and goes on with the host's frames. All that outlasts a restart
// lives in it and ends with it, so that a test may play one game after the other. One exists at a time.
//
//     engine::Host host;
//     app::Game game(host, {.Port = server.Port(), .CertificateFile = server.CertificateFile()});
//     host.Run();
class Game {
public:
    Game(engine::Host& host, GameOptions options);
    ~Game();
    Game(const Game&) = delete;
    Game& operator=(const Game&) = delete;

    // Whether the hub has been reached since the last start.
    bool HasStarted() const;
    // Whether the player is logged in on the present connection.
    bool IsLoggedIn() const;
    // Whether an error has stopped the game.
    bool HasFailed() const;
    // From the loading screen again, as after a lost session.
    void Restart();
    // The player closes the game: runs frames until the server knows all that they did, or some seconds have passed.
    void Finish();

    // These are there from the first frames on, until the player leaves the game; they throw otherwise.
    metagame::MetagameProvider& Provider() const;
    metagame::MetagameRequestQueue& Queue() const;
    session::IMetagameClient& Session() const;
    // Made anew at each start.
    ui::SceneWireframe& Screens() const;

private:
    struct Parts;
    std::unique_ptr<Parts> parts_;
};

}  // namespace app
