#include "app/startup/log_file.h"

#include <filesystem>

#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/device/files.h"

namespace app {
namespace {

constexpr std::streamoff LargestLog = 4 << 20;

}  // namespace

LogFile::LogFile() : path_(engine::Device::Current().Folders().persistent + "/game.log") {
    engine::MakeFolder(engine::Device::Current().Folders().persistent);
    Begin();
    logged_ = engine::Logged().Subscribe([this](engine::LogLevel level, std::string_view text) {
        if (file_.tellp() > LargestLog) Begin();
        // Line by line: the last ones before a crash matter most.
        file_ << (level >= engine::LogLevel::Error ? "error: " : "") << text << std::endl;
    });
}

void LogFile::Begin() {
    std::error_code thereWasNone;
    std::filesystem::rename(path_, path_ + ".1", thereWasNone);
    file_ = std::ofstream(path_);
}

}  // namespace app
