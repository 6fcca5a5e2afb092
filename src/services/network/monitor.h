#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "analytics/pipeline/parameters.h"

namespace services {

// Tells the monitoring service about a module's own technical events, apart from the game's analytics.
class Monitor {
public:
    explicit Monitor(std::string id, analytics::Parameters defaultParameters = {})
        : id_(std::move(id)), defaults_(std::move(defaultParameters)) {}

    // Goes out as "<module>.<event>". A given value replaces a default one; empty ones are left out.
    void LogEvent(std::string_view eventId, const analytics::Parameters& parameters = {}) const;

private:
    std::string id_;
    analytics::Parameters defaults_;
};

}  // namespace services
