#pragma once

#include <string>
#include <variant>

#include "app/game_options.h"
#include "app/startup/force_crash_behaviour.h"
#include "engine/core/geometry.h"

namespace app {

// What the program was started with.
struct CommandLine {
    // The program's exit code instead, where there is nothing to run: help was asked for, or something is wrong.
    static std::variant<CommandLine, int> Read(int count, char** words);

    bool PlaysOnOwnServer() const { return Game.Host.empty(); }

    GameOptions Game = {.Host = ""};
    bool Gallery = false;
    std::string Battle;
    bool LoginOnly = false;
    bool Headless = false;
    std::string Script;
    std::string ClockFile;
    engine::Vec2 Size;
    ForceCrashBehaviour::CrashType Crash = ForceCrashBehaviour::CrashType::None;
};

}  // namespace app
