#pragma once

#include <string_view>

#include "analytics/pipeline/parameters.h"

namespace analytics {

// Gets every event, within the call that sends it.
class IAnalyticsLogger {
public:
    virtual ~IAnalyticsLogger() = default;
    virtual void LogEvent(std::string_view eventId, const Parameters& parameters, bool timed) = 0;
};

// For development: shows the events in the log.
class ConsoleAnalyticsLogger final : public IAnalyticsLogger {
public:
    void LogEvent(std::string_view eventId, const Parameters& parameters, bool timed) override;
};

}  // namespace analytics
