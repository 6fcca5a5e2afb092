#pragma once

namespace engine {

// How much the game may ask of the device, from 0 for the weakest to 4 for everything. Effects are thinner below 4;
// at 0, the figures on screens move in steps.
inline constexpr int BestQuality = 4;
int QualityLevel();
// Kept within the range.
void SetQualityLevel(int level);

// Whether the current frame is the first in its tenth of a second: when whatever spares the device by moving less often
// takes its next step, and all of it at once.
bool IsSparingFrame();

}  // namespace engine
