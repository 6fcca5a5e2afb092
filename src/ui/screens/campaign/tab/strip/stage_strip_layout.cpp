/*
 * Computes where the cells of a stage row lie and how far to scroll to centre the current one,
 * without touching any widget. Blend mixes two such results, which must have equally many cells.
 */
#include "ui/screens/campaign/tab/strip/stage_strip_layout.h"

#include <algorithm>
#include <cmath>

namespace ui {

float GetWidthByType(StageKind kind, bool isCurrent) {
    constexpr float Enlargement = 1.5f;
    constexpr float Widths[][2] = {{18.4f, 204.4f}, {61.3f, 224.4f}, {68.3f, 170}};
    return Enlargement * Widths[static_cast<int>(kind)][isCurrent];
}

StageStripLayout LayOutStages(std::span<const StageKind> stages, std::size_t current, float viewport) {
    StageStripLayout layout;
    if (current >= stages.size()) return layout;
    // Starts one spacing below zero, so the first cell begins at 0.
    float end = -StageStripLayout::Spacing;
    for (std::size_t i = 0; i < stages.size(); ++i) {
        const float width = GetWidthByType(stages[i], i == current);
        end += StageStripLayout::Spacing + width;
        layout.Centers.push_back(end - width / 2);
    }
    const float center = layout.Centers[current];
    // Padding grows until the current cell can reach the middle. With a viewport of 800 and a
    // centre at 153.3 the left side gets 246.7, and CenterPosition becomes 0.
    const float left = std::max(StageStripLayout::MinPadding, viewport / 2 - center);
    const float right = std::max(StageStripLayout::MinPadding, viewport / 2 - (end - center));
    for (float& x : layout.Centers) x += left;
    layout.Width = left + end + right;
    layout.CenterPosition = left + center - viewport / 2;
    return layout;
}

StageStripLayout Blend(const StageStripLayout& from, const StageStripLayout& to, float t) {
    StageStripLayout layout{from.Centers, std::lerp(from.Width, to.Width, t),
                            std::lerp(from.CenterPosition, to.CenterPosition, t)};
    for (std::size_t i = 0; i < layout.Centers.size(); ++i) {
        layout.Centers[i] = std::lerp(from.Centers[i], to.Centers[i], t);
    }
    return layout;
}

}  // namespace ui
