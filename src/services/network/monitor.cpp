#include "services/network/monitor.h"

#include <vector>

#include "analytics/services/service_calls.h"

namespace services {

void Monitor::LogEvent(std::string_view eventId, const analytics::Parameters& parameters) const {
    analytics::Parameters merged = defaults_;
    for (const auto& [key, value] : parameters) merged[key] = value;
    std::vector<std::string> arguments{id_ + "." + std::string(eventId)};
    for (const auto& [key, value] : merged)
        if (!key.empty() && !value.empty()) arguments.push_back(key + "=" + value);
    analytics::ServiceCalls::Current().Call("Monitoring.send", arguments);
}

}  // namespace services
