#include "app/startup/log_file.h"

#include <fcntl.h>
#include <unistd.h>

#include <filesystem>

#include "engine/core/log_keeper.h"
#include "engine/device/device.h"
#include "engine/device/files.h"

namespace app {
namespace {

constexpr std::size_t LargestLog = 4 << 20;
// A full disk is a reason to fail, and has to take the lines that say so.
constexpr std::size_t RoomAhead = 64 << 10;

}  // namespace

std::shared_ptr<LogFile> LogFile::Open() {
    static std::weak_ptr<LogFile> current;
    std::shared_ptr<LogFile> log = current.lock();
    if (!log) current = log = std::make_shared<LogFile>();
    return log;
}

LogFile::LogFile() : path_(engine::Device::Current().Folders().persistent + "/game.log") {
    engine::MakeFolder(engine::Device::Current().Folders().persistent);
    Begin();
    engine::SetLogKeeper([this](engine::LogLevel level, std::string_view text) {
        Write((level >= engine::LogLevel::Error ? "error: " : "") + std::string(text) + "\n");
    });
}

LogFile::~LogFile() {
    engine::SetLogKeeper({});
    ::close(file_);
}

void LogFile::Begin() {
    if (file_ >= 0) ::close(file_);
    std::error_code thereWasNone;
    std::filesystem::rename(path_, path_ + ".1", thereWasNone);
    file_ = ::open(path_.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    size_ = reserved_ = 0;
}

// Line by line: the last ones before a crash matter most.
void LogFile::Write(std::string_view line) {
    if (size_ > LargestLog) Begin();
    if (size_ + RoomAhead / 2 > reserved_ && ::fallocate(file_, FALLOC_FL_KEEP_SIZE, 0, size_ + RoomAhead) == 0)
        reserved_ = size_ + RoomAhead;
    while (!line.empty()) {
        const ssize_t written = ::write(file_, line.data(), line.size());
        if (written <= 0) return;
        size_ += static_cast<std::size_t>(written);
        line.remove_prefix(static_cast<std::size_t>(written));
    }
}

}  // namespace app
