#pragma once

#include <cstdint>

#include "tour/playtest/playtest.h"

namespace tour {

class Tour;

struct WanderOptions {
    std::uint64_t Seed = 1;
    int Steps = 100;
    bool Faults = false;  // requests fail and connections are lost
};

// Presses, drags, types and goes back by chance, and tells the tour what it finds. After a problem it prints its steps
// as a row that repeats them. Without an account the seed chooses one.
void Wander(Tour& tour, PlaytestOptions playtest, const WanderOptions& options);

}  // namespace tour
