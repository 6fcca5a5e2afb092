#include "engine/core/terminal.h"

#include <fcntl.h>
#include <poll.h>
#include <unistd.h>

#include <atomic>
#include <cstdio>
#include <mutex>
#include <string>

namespace engine {
namespace {

std::atomic<LogLevel> leastPrinted{LogLevel::Log};

constexpr const char* Tag(LogLevel level) {
    switch (level) {
        case LogLevel::Log:
            return "";
        case LogLevel::Warning:
            return "warning: ";
        case LogLevel::Assert:
            return "assertion: ";
        case LogLevel::Error:
            return "error: ";
        case LogLevel::Exception:
            return "exception: ";
    }
    return "";
}

// Opened anew, so that only we don't wait for it. Below 0 where lines go to a file or another program.
int OpenTerminal() {
    return isatty(STDERR_FILENO) ? open("/proc/self/fd/2", O_WRONLY | O_NONBLOCK | O_NOCTTY | O_CLOEXEC) : -1;
}

}  // namespace

void PrintToTerminal(LogLevel level, std::string_view text) {
    if (level < leastPrinted) return;
    static std::mutex mutex;
    const std::lock_guard lock(mutex);
    const std::string line = Tag(level) + std::string(text) + "\n";
    static const int terminal = OpenTerminal();
    if (terminal < 0) {
        std::fwrite(line.data(), 1, line.size(), stderr);
        return;
    }
    // While somebody has paused it, the game goes on, and the terminal misses what is said.
    constexpr int patienceMilliseconds = 200;
    static bool isPaused = false;
    for (std::string_view rest = line; !rest.empty();) {
        pollfd room{terminal, POLLOUT, 0};
        isPaused = poll(&room, 1, isPaused ? 0 : patienceMilliseconds) <= 0;
        const ssize_t size = isPaused ? 0 : write(terminal, rest.data(), rest.size());
        if (size <= 0) return;
        rest.remove_prefix(static_cast<std::size_t>(size));
    }
}

void SetTerminalThreshold(LogLevel level) {
    leastPrinted = level;
}

}  // namespace engine
