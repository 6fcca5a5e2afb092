#include "engine/core/log.h"

#include <atomic>
#include <cstdio>
#include <mutex>

#include "engine/core/main_thread.h"

namespace engine {
namespace {

std::atomic<LogLevel> threshold{LogLevel::Log};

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

void SetLogThreshold(LogLevel level) {
    threshold = level;
}

Event<LogLevel, std::string_view>& Logged() {
    static Event<LogLevel, std::string_view> event;
    return event;
}

void WriteLog(LogLevel level, std::string_view text) {
    if (level < threshold) return;
    {
        static std::mutex mutex;
        const std::lock_guard lock(mutex);
        std::fprintf(stderr, "%s%.*s\n", Tag(level), static_cast<int>(text.size()), text.data());
    }
    if (IsMainThread()) Logged().Raise(level, text);
}

}  // namespace engine
