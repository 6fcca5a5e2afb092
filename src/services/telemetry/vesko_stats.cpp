/*
 * Condenses readings as they arrive, without storing them: count, range and running means, plus a
 * histogram where quartiles are needed. The base class counts a reading first, and the derived
 * means rely on that count.
 */
#include "services/telemetry/vesko_stats.h"

#include <algorithm>
#include <cmath>

namespace services {
namespace {

// The mean of `count` values, from that of all but the last.
float UpdateAverage(float mean, float last, std::int32_t count) {
    // A mean of 10 over two values and a third of 16 give (2 * 10 + 16) / 3 = 12. The count must
    // be at least 1; at 1 the old mean has no weight.
    return (static_cast<float>(count - 1) * mean + last) / static_cast<float>(count);
}

}  // namespace

void IVeskoStats::AddMeasurement(float value) {
    all_.min = std::min(all_.min, value);
    all_.max = std::max(all_.max, value);
    all_.mean = UpdateAverage(all_.mean, value, ++all_.count);
}

void DefaultStats::PopulateStats(std::vector<VeskoStat>& stats) const {
    stats.insert(stats.end(), {{"Avg", all_.mean}, {"Min", all_.min}, {"Max", all_.max}});
}

void AverageStats::PopulateStats(std::vector<VeskoStat>& stats) const {
    stats.push_back({"Avg", all_.mean});
}

void DeltaStats::PopulateStats(std::vector<VeskoStat>& stats) const {
    // The whole range, not last minus first: 0.8, 0.7, 0.8 gives 0.1. Without readings the initial
    // limits would yield minus infinity.
    stats.push_back({"Max", all_.count > 0 ? all_.max - all_.min : 0});
}

TargetStats::TargetStats(std::int32_t top, std::int32_t precision, bool higherIsBetter)
    : histogram_(static_cast<float>(top), top * std::max(precision, 1)), higherIsBetter_(higherIsBetter) {}

void TargetStats::AddMeasurement(float value) {
    IVeskoStats::AddMeasurement(value);
    histogram_.AddValue(value);
    const float target = Target();
    // With a target of 60, readings of 70 and 50 count as 60 and 50: the error is (0 + 10) / 2 =
    // 5, the variability 10. Range and histogram keep the 70.
    const float counted = higherIsBetter_ ? std::min(target, value) : std::max(target, value);
    error_ = UpdateAverage(error_, std::abs(target - counted), all_.count);
    // There is one change fewer than there are readings. The first has no predecessor, so last_ is
    // ignored and ClearData() can leave it alone.
    variability_ = all_.count < 2 ? 0 : UpdateAverage(variability_, std::abs(counted - last_), all_.count - 1);
    last_ = counted;
}

void TargetStats::ClearData() {
    IVeskoStats::ClearData();
    histogram_.ClearData();
    error_ = variability_ = 0;
}

void TargetStats::PopulateStats(std::vector<VeskoStat>& stats) const {
    const auto [lower, median, upper] = histogram_.CalculateQuartiles();
    stats.insert(stats.end(), {{"Min", all_.min},
                               {"Max", all_.max},
                               {"Med", median},
                               {"Stb", histogram_.CalculateStability(median, 0.1f)},
                               {"Mae", error_},
                               {"Vrb", variability_},
                               {"Qt1", lower},
                               {"Qt3", upper}});
}

}  // namespace services
