#pragma once

#include <exception>
#include <memory>
#include <string>

#include "analytics/pipeline/analytics.h"
#include "analytics/services/crashlytics_wrapper.h"

namespace analytics {

// What the game writes into its crash reports, whichever service takes them.
struct ObservabilityWrapper {
    // From here on every event of the game is noted, too.
    static void CreateAnalyticsLogger() {
        Analytics::Current().AddLogger(std::make_unique<CrashlyticsAnalyticsLogger>());
    }
    static void SetCustomKey(const std::string& key, const std::string& value) {
        CrashlyticsWrapper::SetCustomKey(key, value);
    }
    static void EnableLogging(bool enabled) { CrashlyticsWrapper::EnableLogging(enabled); }
    // A note of what the game is doing. It begins with who writes it: "<GameInitializer> Dispose".
    static void Log(const std::string& message) { CrashlyticsWrapper::Log(message); }
    static void LogUnhandledException(const std::exception_ptr& exception) {
        CrashlyticsWrapper::LogException(exception);
    }
};

}  // namespace analytics
