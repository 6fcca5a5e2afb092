#include "engine/core/quality.h"

#include <algorithm>
#include <cmath>

#include "engine/core/frame_loop.h"

namespace engine {
namespace {
int current = BestQuality;
}

int QualityLevel() {
    return current;
}
void SetQualityLevel(int level) {
    current = std::clamp(level, 0, BestQuality);
}

bool IsSparingFrame() {
    const FrameLoop& loop = FrameLoop::Current();
    // A little beside the full tenths, which the even frames of a headless run would meet, give or take a rounding.
    const auto tenth = [](double time) { return std::floor(time * 10 + 0.05); };
    return tenth(loop.RealTime()) != tenth(loop.RealTime() - static_cast<double>(loop.RealDeltaTime()));
}

}  // namespace engine
