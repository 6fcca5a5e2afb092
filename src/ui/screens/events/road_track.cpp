/*
 * Turns a score into places on the road. Bar and pin share Border, so they change cells at the
 * same score.
 */
#include "ui/screens/events/road_track.h"

#include <algorithm>

namespace ui::RoadTrack {
namespace {

float Border(Thresholds thresholds, std::size_t before) {
    return static_cast<float>(thresholds[before] + thresholds[before + 1]) / 2;
}

float ShareOfWay(float from, float to, std::int64_t score) {
    return to > from ? std::clamp((static_cast<float>(score) - from) / (to - from), 0.0f, 1.0f) : 1;
}

}  // namespace

// With chests at 100 and 200 the border is 150. A score of 120 fills cell 0 to 0.5 + 0.4 / 2 =
// 0.7, and 170 fills it whole and cell 1 to 0.2.
float BarFill(Thresholds thresholds, std::int64_t score, std::size_t cell) {
    const auto chest = static_cast<float>(thresholds[cell]);
    if (score < thresholds[cell]) {
        const float begin = cell == 0 ? 0 : Border(thresholds, cell - 1);
        return begin < chest ? ShareOfWay(begin, chest, score) / 2 : 0;
    }
    if (score == thresholds[cell] || cell + 1 == thresholds.size()) return 0.5f;
    return 0.5f + ShareOfWay(chest, Border(thresholds, cell), score) / 2;
}

std::size_t PinCell(Thresholds thresholds, std::int64_t score) {
    std::size_t cell = 0;
    while (cell + 1 < thresholds.size() && static_cast<float>(score) >= Border(thresholds, cell)) ++cell;
    return cell;
}

std::size_t CurrentCell(Thresholds thresholds, std::int64_t score) {
    // With four chests reached this gives 2, the third chest. Up to two reached give 0.
    const auto reached = std::ranges::count_if(thresholds, [score](std::int64_t chest) { return chest <= score; });
    return static_cast<std::size_t>(std::max<std::ptrdiff_t>(reached - 2, 0));
}

}  // namespace ui::RoadTrack
