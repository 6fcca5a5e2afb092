#pragma once

namespace engine {

// How much the game may ask of the device, from 0 for the weakest to 4 for everything. Effects are thinner below 4.
inline constexpr int BestQuality = 4;
int QualityLevel();
// Kept within the range.
void SetQualityLevel(int level);

}  // namespace engine
