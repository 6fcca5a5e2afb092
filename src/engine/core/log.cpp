#include "engine/core/log.h"

#include <atomic>

#include "engine/core/main_thread.h"
#include "engine/core/terminal.h"

namespace engine {
namespace {

std::atomic<LogLevel> threshold{LogLevel::Log};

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
    PrintToTerminal(level, text);
    if (IsMainThread()) Logged().Raise(level, text);
}

}  // namespace engine
