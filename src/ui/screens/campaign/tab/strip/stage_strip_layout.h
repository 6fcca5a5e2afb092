#pragma once

#include <cstddef>
#include <span>
#include <vector>

namespace ui {

// The last stage of a chapter is Last, whether or not it has a boss.
enum class StageKind { Simple, Boss, Last };

// Where the cells of a chapter's stages lie in their row.
struct StageStripLayout {
    static constexpr float Spacing = 70, MinPadding = 90;

    std::vector<float> Centers;
    float Width = 0;
    // The scroll position that has the current stage in the middle. The paddings grow until there is one.
    float CenterPosition = 0;
};

float GetWidthByType(StageKind kind, bool isCurrent);
StageStripLayout LayOutStages(std::span<const StageKind> stages, std::size_t current, float viewport);
// On the way from one layout of the same stages to another.
StageStripLayout Blend(const StageStripLayout& from, const StageStripLayout& to, float t);

}  // namespace ui
