#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "foundation/util/composite_format.h"

namespace foundation {

enum class LogLevel { Verbose, Debug, Information, Warning, Error, Fatal };

// What library classes log through: they take one when they are built, as a rule Logger::Default().
// Placeholders may carry names; they are filled by their order in the text:
//     logger->LogWarning("{name}: no answer for {route}", "StoreClient", route);
class ILogger {
public:
    virtual ~ILogger() = default;

    // The lowest severity that is still written.
    virtual void SetLogLevel(LogLevel level) = 0;

    template <class... Args>
    void LogDebug(std::string_view message, const Args&... args) {
        Pass(LogLevel::Debug, message, args...);
    }
    template <class... Args>
    void LogWarning(std::string_view message, const Args&... args) {
        Pass(LogLevel::Warning, message, args...);
    }
    template <class... Args>
    void LogError(std::string_view message, const Args&... args) {
        Pass(LogLevel::Error, message, args...);
    }

private:
    virtual void Write(LogLevel severity, std::string_view message, FormatArgs args) = 0;

    template <class... Args>
    void Pass(LogLevel severity, std::string_view message, const Args&... args) {
        if constexpr (sizeof...(Args) == 0) {
            Write(severity, message, {});
        } else {
            const FormatArg list[] = {FormatArg(args)...};
            Write(severity, message, list);
        }
    }
};

class NullLogger final : public ILogger {
public:
    void SetLogLevel(LogLevel) override {}

private:
    void Write(LogLevel, std::string_view, FormatArgs) override {}
};

// Writes to the engine's log. Callable from any thread.
class ConsoleLogger final : public ILogger {
public:
    void SetLogLevel(LogLevel level) override { level_ = level; }
    LogLevel Level() const { return level_; }

private:
    void Write(LogLevel severity, std::string_view message, FormatArgs args) override;

    LogLevel level_ = LogLevel::Verbose;
};

// The process-wide logger: discards everything until the start-up sets another.
class Logger {
public:
    static const std::shared_ptr<ILogger>& Default();
    static void SetDefault(std::shared_ptr<ILogger> logger);
    static void SetLogLevel(LogLevel level) { Default()->SetLogLevel(level); }
};

namespace LogUtils {
// The first call installs a console logger at level Information as the default.
const std::shared_ptr<ILogger>& GetLogger();
}  // namespace LogUtils

// Replaces the names in {braces} by numbers in their order of appearance. Placeholders with a format keep theirs.
std::string NumberPlaceholders(std::string_view message);

}  // namespace foundation
