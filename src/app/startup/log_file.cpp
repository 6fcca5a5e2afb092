#include "app/startup/log_file.h"

#include <fcntl.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <filesystem>

#include "engine/core/log_keeper.h"
#include "engine/device/device.h"
#include "engine/device/files.h"

namespace app {
namespace {

constexpr std::size_t LargestLog = 4 << 20;
// A full disk is a reason to fail, and has to take the lines that say so.
constexpr std::size_t RoomAhead = 64 << 10;

std::atomic<int> crashLog = -1;

// The last line of a process that the system ends for its mistake. Nothing but write() may be called here.
void NoteCrash(int signal) {
    char line[] = "error: The game has crashed with signal 00\n";
    line[sizeof line - 4] = static_cast<char>('0' + signal / 10);
    line[sizeof line - 3] = static_cast<char>('0' + signal % 10);
    [[maybe_unused]] const ssize_t written = ::write(crashLog, line, sizeof line - 1);
}

void WatchForCrashes() {
    struct sigaction note {};
    note.sa_handler = NoteCrash;
    // It happens again at once, and then as if nobody had watched.
    note.sa_flags = static_cast<int>(SA_RESETHAND);
    for (const int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) {
        struct sigaction known {};
        // A sanitizer has more to say about it.
        if (::sigaction(signal, nullptr, &known) == 0 && known.sa_handler == SIG_DFL)
            ::sigaction(signal, &note, nullptr);
    }
}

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
    WatchForCrashes();
    engine::SetLogKeeper([this](engine::LogLevel level, std::string_view text) {
        Write((level >= engine::LogLevel::Error ? "error: " : "") + std::string(text) + "\n");
    });
}

LogFile::~LogFile() {
    engine::SetLogKeeper({});
    crashLog = -1;
    ::close(file_);
}

void LogFile::Begin() {
    if (file_ >= 0) ::close(file_);
    std::error_code thereWasNone;
    std::filesystem::rename(path_, path_ + ".1", thereWasNone);
    file_ = ::open(path_.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    crashLog = file_;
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
