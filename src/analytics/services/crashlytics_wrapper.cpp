/*
 * Forwards crash notes, caught errors and keys to the current ServiceCalls, gated by two file-wide
 * flags. Before Initialize all three are dropped, not queued; afterwards EnableLogging governs
 * notes and errors alone. The event logger writes an event as one note and so obeys both flags.
 */
#include "analytics/services/crashlytics_wrapper.h"

#include <fmt/format.h>

#include "analytics/services/service_calls.h"
#include "engine/core/faults.h"

namespace analytics {
namespace {
bool initialized = false;
bool hasLogs = true;
}  // namespace

void CrashlyticsWrapper::Initialize() {
    ServiceCalls::Current().Call("Crashlytics.ReportUncaughtExceptionsAsFatal", {"True"});
    // Set after the call: if that throws, the wrapper stays closed.
    initialized = true;
}

void CrashlyticsWrapper::EnableLogging(bool enabled) {
    hasLogs = enabled;
}

void CrashlyticsWrapper::Log(const std::string& message) {
    if (initialized && hasLogs) ServiceCalls::Current().Call("Crashlytics.Log", {message});
}

void CrashlyticsWrapper::LogException(const std::exception_ptr& exception) {
    if (initialized && hasLogs)
        ServiceCalls::Current().Call("Crashlytics.LogException", {engine::FaultText(exception)});
}

void CrashlyticsWrapper::SetCustomKey(const std::string& key, const std::string& value) {
    if (initialized) ServiceCalls::Current().Call("Crashlytics.SetCustomKey", {key, value});
}

void CrashlyticsAnalyticsLogger::LogEvent(std::string_view eventId, const Parameters& parameters, bool timed) {
    std::string text = fmt::format("Event: {} - Timed: {}\nParams:\n", eventId, timed ? "True" : "False");
    // A parameter level with the value 3 adds the line "level: 3".
    for (const auto& [key, value] : parameters) text += key + ": " + value + "\n";
    CrashlyticsWrapper::Log(text);
}

}  // namespace analytics
