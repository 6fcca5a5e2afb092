#pragma once

#include <cstdint>

namespace engine {

// Random numbers for looks and choices that nobody has to repeat on another machine. The same seed gives the same row.
class Random {
public:
    explicit Random(std::uint64_t seed);

    std::uint32_t Next();
    // From low to high. Which of two bounds is the larger does not matter.
    float Range(float low, float high);
    // From low to high - 1; low when there is nothing between.
    std::int32_t Whole(std::int32_t low, std::int32_t high);

private:
    std::uint64_t state_;
};

// The game's own generator, for the main thread. Every run of the game gets another row, unless it was seeded.
Random& Chance();
void SeedChance(std::uint64_t seed);

}  // namespace engine
