#pragma once

#include <fmt/core.h>

#include <string_view>
#include <utility>

#include "engine/core/event.h"

namespace engine {

enum class LogLevel { Log, Warning, Assert, Error, Exception };

// Writes a line to the log and raises Logged(). Callable from any thread; Logged() is raised on the main thread only.
void WriteLog(LogLevel level, std::string_view text);

// Every line that the main thread logs, as it is written. A subscriber may log itself.
Event<LogLevel, std::string_view>& Logged();

// Lines below this level are dropped; tests raise it to stay quiet.
void SetLogThreshold(LogLevel level);

template <class... Args>
void LogInfo(fmt::format_string<Args...> format, Args&&... args) {
    WriteLog(LogLevel::Log, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void LogWarning(fmt::format_string<Args...> format, Args&&... args) {
    WriteLog(LogLevel::Warning, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void LogError(fmt::format_string<Args...> format, Args&&... args) {
    WriteLog(LogLevel::Error, fmt::format(format, std::forward<Args>(args)...));
}

}  // namespace engine
