/*
 * Turns a 64-bit state into 32-bit numbers, and those into ranges; one shared generator is made on
 * first use.
 */
#include "engine/core/random.h"

#include <random>

namespace engine {

// Small seeds leave the high bits empty, so the first number would be 0; two steps fill them.
Random::Random(std::uint64_t seed) : state_(seed * 2 + 1) {
    Next();
    Next();
}

// A permuted congruential generator: small, fast, and good enough for anything but secrets.
std::uint32_t Random::Next() {
    const std::uint64_t state = state_;
    state_ = state * 6364136223846793005u + 1442695040888963407u;
    const auto mixed = static_cast<std::uint32_t>((state >> 18 ^ state) >> 27);
    const auto turn = static_cast<std::uint32_t>(state >> 59);
    // Rotates right; the mask keeps the left shift below 32 when turn is 0.
    return mixed >> turn | mixed << (-turn & 31);
}

float Random::Range(float low, float high) {
    return low + (high - low) * (static_cast<float>(Next() >> 8) / 16777215.0f);
}

std::int32_t Random::Whole(std::int32_t low, std::int32_t high) {
    if (high <= low) return low;
    // Subtracted in 64 bits, since the span can exceed 32. With count 6, a draw of 2147483648
    // gives low + 3.
    const auto count = static_cast<std::uint64_t>(std::int64_t{high} - low);
    return static_cast<std::int32_t>(low + static_cast<std::int64_t>(Next() * count >> 32));
}

Random& Chance() {
    static Random random{(std::uint64_t{std::random_device()()} << 32) + std::random_device()()};
    return random;
}

void SeedChance(std::uint64_t seed) {
    Chance() = Random(seed);
}

}  // namespace engine
