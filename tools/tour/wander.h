#pragma once

#include <cstdint>
#include <filesystem>

#include "tour/playtest/playtest.h"

namespace tour {

class Tour;

struct WanderOptions {
    std::uint64_t Seed = 1;
    int Steps = 100;
    bool Faults = false;  // answers are late, requests fail and connections are lost
    bool Chat = false;
    bool Tells = false;                // its steps, even if it finds nothing
    std::filesystem::path Shots = {};  // a folder for a picture of each step with a new problem
};

// Presses, drags, types and goes back by chance, and tells the tour what it finds. If that is anything, it ends by
// printing its steps as a row that repeats them. Without an account the seed chooses one.
void Wander(Tour& tour, PlaytestOptions playtest, const WanderOptions& options);

}  // namespace tour
