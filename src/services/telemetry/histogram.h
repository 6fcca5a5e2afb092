#pragma once

#include <cstdint>
#include <vector>

namespace services {

struct Quartiles {
    float Qt1, Qt2, Qt3;
};

// Counts values in equal buckets from 0 to a top. What lies outside counts for the nearest bucket.
class Histogram {
public:
    Histogram(float top, std::int32_t buckets);

    void AddValue(float value);
    void ClearData();
    std::int32_t SampleCount() const { return sampleCount_; }

    // The middles of their buckets; not-a-number with fewer than five values.
    Quartiles CalculateQuartiles() const;
    // The share of values in the buckets that lie within this part of the target around it.
    float CalculateStability(float target, float acceptance) const;

private:
    std::size_t GetBucketForValue(float value) const;

    std::vector<std::int32_t> buckets_;
    float step_;
    std::int32_t sampleCount_ = 0;
};

}  // namespace services
