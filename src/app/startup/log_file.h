#pragma once

#include <fstream>
#include <string>

#include "engine/core/event.h"

namespace app {

// Writes the log to "game.log" in the device's folder, for as long as it lives. The log of the run before, and a log
// that has grown large, are kept once more as "game.log.1".
class LogFile {
public:
    LogFile();

    const std::string& Path() const { return path_; }

private:
    void Begin();

    std::string path_;
    std::ofstream file_;
    engine::Subscription logged_;
};

}  // namespace app
