#pragma once

#include <exception>
#include <string>
#include <string_view>

#include "analytics/pipeline/analytics_logger.h"

namespace analytics {

// Crash reports and the notes that go with them. Nothing is noted before Initialize.
class CrashlyticsWrapper {
public:
    static void Initialize();
    // Notes and reports of caught errors can be switched off; keys can't.
    static void EnableLogging(bool enabled);
    static void Log(const std::string& message);
    static void LogException(const std::exception_ptr& exception);
    static void SetCustomKey(const std::string& key, const std::string& value);
};

// Leaves a note of every event, so that a crash report shows what came before.
class CrashlyticsAnalyticsLogger final : public IAnalyticsLogger {
public:
    void LogEvent(std::string_view eventId, const Parameters& parameters, bool timed) override;
};

}  // namespace analytics
