#pragma once

#include <sys/types.h>

#include <filesystem>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

#include "engine/driver/script.h"

namespace tour {

struct PlaytestOptions;
class GameLink;

// Another player's whole game on a playtest's server. A process has room for one game, so this one is played in a
// `tour --second-game` of its own. The two take turns, and whichever plays takes the other's clock along: nothing
// depends on which process is faster.
class SecondGame {
public:
    // The options have a Visit. `host` is the first game's.
    SecondGame(const PlaytestOptions& options, engine::Host& host);
    ~SecondGame();

    // As a Playtest's own.
    void Run(const engine::Script::Words& command);
    std::vector<std::string> Problems();
    void Shot(const std::filesystem::path& file);

private:
    nlohmann::json Ask(nlohmann::json order);

    engine::Host& host_;
    std::unique_ptr<GameLink> link_;
    pid_t process_ = 0;
};

// The other end: does as it is told, until the first game has gone.
void PlaySecondGame();

}  // namespace tour
