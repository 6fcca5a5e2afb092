#pragma once

#include <string>

#include "analytics/pipeline/parameters.h"

namespace analytics {

struct AttributionEvent {
    std::string SingularEventId;
};

// The service that tells which advertisement brought a player.
class AttributionWrapper {
public:
    // The service's keys are settings of the phone's build and never pass through here.
    static void StartSDK();
    // The service knows players by the first 8 characters of their id.
    static void SetPlayerId(const std::string& playerId);
    static void LogEvent(const std::string& singularEventId);
    static void LogCustomRevenueEvent(const std::string& eventName, const std::string& currency, double amount);
    static Parameters AttributionParams();
};

}  // namespace analytics
