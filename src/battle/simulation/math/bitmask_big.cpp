/*
 * Sets, finds and clears bits in 64-bit words that AddBit allocates on first use. `count_` grows
 * only for a bit that was clear, so GetNthBit can reject an index without a scan.
 */
#include "battle/simulation/math/bitmask_big.h"

#include <algorithm>
#include <bit>

namespace battle {

void BitmaskBig::AddBit(int bit) {
    if (words_.empty()) words_.resize((static_cast<std::size_t>(maxBit_) + 63) / 64);
    uint64_t& word = words_.at(static_cast<uint32_t>(bit) / 64);
    const uint64_t flag = uint64_t{1} << (static_cast<uint32_t>(bit) % 64);
    if ((word & flag) == 0) ++count_;
    word |= flag;
}

int BitmaskBig::GetNthBit(int n) const {
    if (n < 0 || n >= count_) return -1;
    for (std::size_t i = 0; i < words_.size(); ++i) {
        uint64_t word = words_[i];
        const int bits = std::popcount(word);
        if (n >= bits) {
            n -= bits;
            continue;
        }
        // Each step clears the lowest set bit: 0b10110 with n = 1 becomes 0b10100 and yields bit
        // 2.
        for (; n > 0; --n) word &= word - 1;
        const int bit = static_cast<int>(i) * 64 + std::countr_zero(word);
        return bit < maxBit_ ? bit : -1;
    }
    return -1;
}

void BitmaskBig::Clear() {
    std::fill(words_.begin(), words_.end(), 0);
    count_ = 0;
}

}  // namespace battle
