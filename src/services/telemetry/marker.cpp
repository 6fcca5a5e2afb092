/*
 * Passes readings on to one statistics object per logger, made when its first counted reading
 * arrives. Clearing empties these objects but keeps them.
 */
#include "services/telemetry/marker.h"

#include <cmath>

namespace services {

void Marker::ProcessValue(const VeskoLogger& logger, float value) {
    if (!std::isfinite(value)) return;
    // Readings that aren't finite don't use up the warm-up.
    if (warmUp_ > 0) {
        --warmUp_;
        return;
    }
    auto& stats = metricsByLogger_[&logger];
    if (!stats) stats = logger.CreateVeskoStatsObject();
    stats->AddMeasurement(value);
}

void Marker::ClearData() {
    for (const auto& [logger, stats] : metricsByLogger_) stats->ClearData();
}

}  // namespace services
