#include "engine/core/quality.h"

#include <algorithm>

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

}  // namespace engine
