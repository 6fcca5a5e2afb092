/*
 * Counts values into buckets of equal width and answers questions about their spread from the
 * counts alone. The values themselves aren't kept, so memory stays fixed and results are only as
 * fine as one bucket.
 */
#include "services/telemetry/histogram.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace services {

// A top of 100 with 50 buckets gives a step of 2. The number of buckets has to be above zero.
Histogram::Histogram(float top, std::int32_t buckets)
    : buckets_(static_cast<std::size_t>(buckets)), step_(top / static_cast<float>(buckets)) {}

void Histogram::AddValue(float value) {
    ++buckets_[GetBucketForValue(value)];
    ++sampleCount_;
}

void Histogram::ClearData() {
    std::ranges::fill(buckets_, 0);
    sampleCount_ = 0;
}

std::size_t Histogram::GetBucketForValue(float value) const {
    // Written as a negation so that not-a-number lands here too, along with zero and negatives.
    if (!(value > 0)) return 0;
    // Limited while still a float, since converting one too large for the integer is undefined.
    return static_cast<std::size_t>(std::min(value / step_, static_cast<float>(buckets_.size() - 1)));
}

Quartiles Histogram::CalculateQuartiles() const {
    if (sampleCount_ < 5) return {NAN, NAN, NAN};
    const auto quantile = [this](double share) {
        // With 10 values the first quartile needs ceil(2.5) = 3 of them, so the loop stops at the
        // bucket holding the third smallest.
        const double needed = std::ceil(sampleCount_ * share);
        std::size_t bucket = 0;
        for (std::int32_t sum = buckets_[0]; sum < needed;) sum += buckets_[++bucket];
        const auto place = static_cast<float>(bucket);
        return (step_ * place + step_ * (place + 1)) * 0.5f;
    };
    return {quantile(0.25), quantile(0.5), quantile(0.75)};
}

float Histogram::CalculateStability(float target, float acceptance) const {
    if (std::isnan(target)) return NAN;
    const std::int32_t* const counts = buckets_.data();
    // With a step of 2, a target of 50 and an acceptance of 0.1, the bounds 45 and 55 fall into
    // buckets 22 and 27, so values from 44 up to 56 count.
    const std::int32_t inside = std::accumulate(counts + GetBucketForValue((1 - acceptance) * target),
                                                counts + GetBucketForValue((1 + acceptance) * target) + 1, 0);
    return 1 - static_cast<float>(sampleCount_ - inside) / static_cast<float>(sampleCount_);
}

}  // namespace services
