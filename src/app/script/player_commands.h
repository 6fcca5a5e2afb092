#pragma once

#include <functional>

namespace engine {
class Driver;
class Host;
class Script;
}  // namespace engine

namespace app {

class Game;

// What a script of the whole game can say beside the driver's own commands:
//
//     follow-hand [TIMES]   taps, drags and reads on as the tutorial asks
//     finish-battle         plays the battle on top to its results, or its row of battles
//     close-news            goes back to the hub, and closes all that comes up there by itself
void AddPlayerCommands(engine::Script& script, engine::Host& host, engine::Driver& driver, std::function<Game&()> game);

}  // namespace app
