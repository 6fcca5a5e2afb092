/*
 * Sends each line that reaches the threshold to the terminal, then to the keeper under a lock,
 * then, on the main thread, to the subscribers.
 */
#include "engine/core/log.h"

#include <atomic>
#include <mutex>

#include "engine/core/log_keeper.h"
#include "engine/core/main_thread.h"
#include "engine/core/terminal.h"

namespace engine {
namespace {

std::atomic<LogLevel> threshold{LogLevel::Log};

std::mutex keeping;
LogKeeper currentKeeper;

}  // namespace

void SetLogThreshold(LogLevel level) {
    threshold = level;
}

void SetLogKeeper(LogKeeper keeper) {
    // Waits for a keeper that is just running; afterwards the old one gets no more lines.
    const std::lock_guard lock(keeping);
    currentKeeper = std::move(keeper);
}

Event<LogLevel, std::string_view>& Logged() {
    static Event<LogLevel, std::string_view> event;
    return event;
}

void WriteLog(LogLevel level, std::string_view text) {
    if (level < threshold) return;
    PrintToTerminal(level, text);
    {
        const std::lock_guard lock(keeping);
        if (currentKeeper) currentKeeper(level, text);
    }
    // Raised after the lock is released: a subscriber that logs comes back here and would
    // otherwise block on the mutex.
    if (IsMainThread()) Logged().Raise(level, text);
}

}  // namespace engine
