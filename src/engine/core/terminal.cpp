#include "engine/core/terminal.h"

#include <atomic>
#include <cstdio>
#include <mutex>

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

}  // namespace

void PrintToTerminal(LogLevel level, std::string_view text) {
    if (level < leastPrinted) return;
    static std::mutex mutex;
    const std::lock_guard lock(mutex);
    std::fprintf(stderr, "%s%.*s\n", Tag(level), static_cast<int>(text.size()), text.data());
}

void SetTerminalThreshold(LogLevel level) {
    leastPrinted = level;
}

}  // namespace engine
