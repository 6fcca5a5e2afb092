#pragma once

#include <cstdint>
#include <limits>
#include <string_view>
#include <vector>

#include "services/telemetry/histogram.h"

namespace services {

struct VeskoStat {
    std::string_view Name;
    float Value;
};

// The frames in a second that the game aims at, as of this frame.
struct FrameRateCache {
    std::int32_t CachedTargetFramerate = 0;
};

// Condenses the readings of one logger into a few figures. Every kind knows their number, range and mean.
class IVeskoStats {
public:
    virtual ~IVeskoStats() = default;

    virtual void AddMeasurement(float value);
    virtual void ClearData() { all_ = {}; }
    std::int32_t GetSampleAmount() const { return all_.count; }
    // Appends the figures.
    virtual void PopulateStats(std::vector<VeskoStat>& stats) const = 0;

protected:
    struct {
        std::int32_t count = 0;
        float min = std::numeric_limits<float>::max(), max = std::numeric_limits<float>::lowest(), mean = 0;
    } all_;
};

class DefaultStats final : public IVeskoStats {
public:
    void PopulateStats(std::vector<VeskoStat>& stats) const override;
};

class AverageStats final : public IVeskoStats {
public:
    void PopulateStats(std::vector<VeskoStat>& stats) const override;
};

// How far a reading has moved.
class DeltaStats final : public IVeskoStats {
public:
    void PopulateStats(std::vector<VeskoStat>& stats) const override;
};

// Readings that have a target. Those on its good side count as the target itself for "Mae", the mean distance from it,
// and "Vrb", the mean change from frame to frame; "Stb" is the share within a tenth of the median.
class TargetStats : public IVeskoStats {
public:
    void AddMeasurement(float value) override;
    void ClearData() override;
    void PopulateStats(std::vector<VeskoStat>& stats) const override;

protected:
    // The precision is the number of the histogram's buckets for each unit.
    TargetStats(std::int32_t top, std::int32_t precision, bool higherIsBetter);

private:
    virtual float Target() const = 0;

    Histogram histogram_;
    bool higherIsBetter_;
    float error_ = 0, variability_ = 0, last_ = 0;
};

// Frames in a second.
class FrameRateStats final : public TargetStats {
public:
    FrameRateStats(const FrameRateCache& rate, std::int32_t precision)
        : TargetStats(120, precision, true), rate_(rate) {}

private:
    float Target() const override { return static_cast<float>(rate_.CachedTargetFramerate); }

    const FrameRateCache& rate_;
};

// Milliseconds, against a share of the time that a frame may take.
class FrameTimeStats final : public TargetStats {
public:
    FrameTimeStats(const FrameRateCache& rate, std::int32_t precision, float share, bool higherIsBetter)
        : TargetStats(67, precision, higherIsBetter), rate_(rate), share_(share) {}

private:
    float Target() const override { return share_ / static_cast<float>(rate_.CachedTargetFramerate) * 1000; }

    const FrameRateCache& rate_;
    float share_;
};

}  // namespace services
