/*
 * Gives support code one narrow interface for console lines, errors and analytics events, with an
 * implementation that forwards them to the engine's log and to analytics.
 */
#pragma once

#include <string>

#include "analytics/pipeline/analytics.h"
#include "engine/core/log.h"

namespace services {

namespace CustomerSupportModule {

class ILogger {
public:
    virtual ~ILogger() = default;
    virtual void LogToConsole(const std::string& log) = 0;
    virtual void LogErrorToConsole(const std::string& log) = 0;
    virtual void SendAnalyticsEvent(const std::string& eventId, const analytics::Parameters& parameters) = 0;
};

}  // namespace CustomerSupportModule

class CustomerSupportLogger final : public CustomerSupportModule::ILogger {
public:
    // The text goes in as an argument, not as the format, so braces inside it are printed as they
    // are.
    void LogToConsole(const std::string& log) override { engine::LogInfo("[CustomerSupport] {0}", log); }
    void LogErrorToConsole(const std::string& log) override { engine::LogError("[CustomerSupport] {0}", log); }
    void SendAnalyticsEvent(const std::string& eventId, const analytics::Parameters& parameters) override {
        // Without an Analytics instance the event is dropped and Current() isn't called.
        if (analytics::Analytics::Exists()) analytics::Analytics::Current().SendEvent(eventId, parameters);
    }
};

}  // namespace services
