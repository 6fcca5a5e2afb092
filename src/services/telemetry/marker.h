#pragma once

#include <cstdint>
#include <map>
#include <memory>

#include "services/telemetry/vesko_logger.h"
#include "services/telemetry/vesko_stats.h"

namespace services {

// The statistics of a named span of the session, as a rule one screen while it has the focus.
class Marker {
public:
    // The logger has to outlive the marker. Readings that are no finite numbers are dropped.
    void ProcessValue(const VeskoLogger& logger, float value);
    // So many readings are dropped, of whichever loggers come next.
    void SetWarmUp(std::int32_t readings) { warmUp_ = readings; }
    void ClearData();

    const auto& MetricsByLogger() const { return metricsByLogger_; }

private:
    std::map<const VeskoLogger*, std::unique_ptr<IVeskoStats>> metricsByLogger_;
    std::int32_t warmUp_ = 0;
};

}  // namespace services
