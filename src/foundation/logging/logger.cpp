/*
 * Holds the process-wide default logger and writes console messages to the engine's log. A message
 * passes the severity filter, gets its named placeholders numbered, and is then filled with the
 * arguments by position. The default lives in one slot that starts with a NullLogger and is never
 * null.
 */
#include "foundation/logging/logger.h"

#include <algorithm>

#include "engine/core/log.h"

namespace foundation {
namespace {

std::shared_ptr<ILogger>& DefaultSlot() {
    static std::shared_ptr<ILogger> logger = std::make_shared<NullLogger>();
    return logger;
}

bool IsWordCharacter(char c) {
    const auto byte = static_cast<unsigned char>(c);
    // Bytes from 0x80 up belong to UTF-8 sequences, so names may hold non-ASCII letters. Setting
    // bit 0x20 folds capitals onto small letters: 'A' (0x41) becomes 'a' (0x61).
    return byte >= 0x80 || c == '_' || (c >= '0' && c <= '9') || ((c | 0x20) >= 'a' && (c | 0x20) <= 'z');
}

}  // namespace

void ConsoleLogger::Write(LogLevel severity, std::string_view message, FormatArgs args) {
    if (severity < level_) return;
    std::string text = NumberPlaceholders(message);
    if (!args.empty()) text = FormatOrRaw(text, args);
    text += "\n Fields: ";
    // Error and Fatal both go out as errors; everything below Warning is a plain log line.
    engine::WriteLog(severity >= LogLevel::Error     ? engine::LogLevel::Error
                     : severity == LogLevel::Warning ? engine::LogLevel::Warning
                                                     : engine::LogLevel::Log,
                     text);
}

const std::shared_ptr<ILogger>& Logger::Default() {
    return DefaultSlot();
}

void Logger::SetDefault(std::shared_ptr<ILogger> logger) {
    DefaultSlot() = logger ? std::move(logger) : std::make_shared<NullLogger>();
}

const std::shared_ptr<ILogger>& LogUtils::GetLogger() {
    static const bool installed = [] {
        Logger::SetDefault(std::make_shared<ConsoleLogger>());
        // Goes through Logger::Default(), so the console logger must be installed first. Later
        // calls skip this block and return whatever logger is the default by then.
        Logger::SetLogLevel(LogLevel::Information);
        return true;
    }();
    static_cast<void>(installed);
    return Logger::Default();
}

// Turns "{name}: no answer for {route}" into "{0}: no answer for {1}". Digits count as names too,
// so "{1} {0}" becomes "{0} {1}".
std::string NumberPlaceholders(std::string_view message) {
    std::string out;
    int next = 0;
    while (!message.empty()) {
        const auto open = message.find('{');
        out += message.substr(0, open);
        if (open == std::string_view::npos) break;
        message.remove_prefix(open + 1);
        const auto end = std::ranges::find_if_not(message, IsWordCharacter);
        const auto length = static_cast<std::size_t>(end - message.begin());
        out += '{';
        // Only a name closed directly by a brace is replaced. For "{x:F2}" just the opening brace
        // is written here; the rest is copied by the next pass, and the count doesn't advance.
        if (length > 0 && end != message.end() && *end == '}') {
            out += std::to_string(next++);
            message.remove_prefix(length);
        }
    }
    return out;
}

}  // namespace foundation
