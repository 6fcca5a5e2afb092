#pragma once

#include <cstdint>
#include <vector>

#include "battle/simulation/core/recycler.h"

namespace battle {

/// A set of bits for marking entities or tiles. Its words are made when the first bit is set.
class BitmaskBig {
public:
    explicit BitmaskBig(int maxBit = 0) : maxBit_(maxBit) {}

    int MaxCount() const { return maxBit_; }
    int Count() const { return count_; }
    /// `bit` must lie in 0 to MaxCount - 1 (up to the next multiple of 64).
    void AddBit(int bit);
    bool HasBit(int bit) const {
        return !words_.empty() &&
               (words_[static_cast<uint32_t>(bit) / 64] >> (static_cast<uint32_t>(bit) % 64) & 1) != 0;
    }
    /// The n-th set bit, counted from 0 in ascending order, or -1.
    int GetNthBit(int n) const;
    void Clear();

private:
    int maxBit_;
    int count_ = 0;
    std::vector<uint64_t, Recycling<uint64_t>> words_;
};

}  // namespace battle
