#pragma once

#include <cstdint>

// Nested because the battle simulation has a generator of its own, with the same sequence.
namespace foundation::Utils {

// Draws that repeat exactly for the same seed, on the server too.
class Rng {
public:
    explicit Rng(std::uint64_t seed) : seed_(seed & Mask), state_(seed_) {}

    // The next number, modulo `mod`; the number itself for 0 and less.
    std::int32_t GenInt(std::int32_t mod) {
        state_ = (state_ * 1103515245 + 12345) & Mask;
        const auto value = static_cast<std::int32_t>(state_);
        return mod > 0 ? value % mod : value;
    }
    std::uint64_t Seed() const { return seed_; }

private:
    static constexpr std::uint64_t Mask = 0x7fffffff;
    std::uint64_t seed_;
    std::uint64_t state_;
};

}  // namespace foundation::Utils
