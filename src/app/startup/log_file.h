#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>

namespace app {

// Writes the log of all threads to "game.log" in the device's folder, for as long as it lives. The log of the run
// before, and a log that has grown large, are kept once more as "game.log.1".
class LogFile {
public:
    // The one that is open, or a new one: who starts the game's server logs before there is a game.
    static std::shared_ptr<LogFile> Open();
    LogFile();
    ~LogFile();
    LogFile(const LogFile&) = delete;
    LogFile& operator=(const LogFile&) = delete;

    const std::string& Path() const { return path_; }

private:
    void Begin();
    void Write(std::string_view line);

    std::string path_;
    int file_ = -1;
    std::size_t size_ = 0;      // what has been written
    std::size_t reserved_ = 0;  // what the disk has room for in any case
};

}  // namespace app
