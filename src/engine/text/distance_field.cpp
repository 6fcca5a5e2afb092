/*
 * Turns a closed outline into a one-channel picture of distances, signed by whether a pixel is
 * inside. One pass over the segments fills two grids: the smallest squared distance for each
 * pixel, and the places where a row's winding changes. A second pass sums those changes from left
 * to right and packs sign and distance into a byte.
 */
#include "engine/text/distance_field.h"

#include <algorithm>
#include <cmath>

namespace engine {

Image DrawDistanceField(std::span<const Segment> outline, int width, int height, int reach) {
    const auto columns = static_cast<std::size_t>(width);
    // Squared like all distances in the grid, so that roots wait until the end. Pixels that no
    // segment comes near keep it and end as 0 or 255.
    const float far = static_cast<float>(reach * reach);
    std::vector<float> distance(columns * static_cast<std::size_t>(height), far);
    // One column more than the picture has, for crossings to the right of the last pixel's middle;
    // the second pass does not read it.
    std::vector<int> winding((columns + 1) * static_cast<std::size_t>(height));

    for (const auto& [from, to] : outline) {
        const Vec2 way = to - from;
        // Keeps the division below defined for a segment without length, which then acts as a
        // point.
        const float length = std::max(Dot(way, way), 1e-9f);
        const auto first = [reach](float a, float b) {
            return std::max(0, static_cast<int>(std::floor(std::min(a, b))) - reach);
        };
        const auto last = [reach](float a, float b, int end) {
            return std::min(end, static_cast<int>(std::ceil(std::max(a, b))) + reach);
        };
        const int left = first(from.x, to.x), right = last(from.x, to.x, width);
        const int bottom = first(from.y, to.y), top = last(from.y, to.y, height);
        for (int y = bottom; y < top; ++y) {
            const float py = static_cast<float>(y) + 0.5f - from.y;
            float* row = &distance[static_cast<std::size_t>(y) * columns];
            for (int x = left; x < right; ++x) {
                const float px = static_cast<float>(x) + 0.5f - from.x;
                // Where on the segment the nearest point lies: 0 at its start, 1 at its end.
                const float t = std::clamp((px * way.x + py * way.y) / length, 0.0f, 1.0f);
                const float dx = px - way.x * t, dy = py - way.y * t;
                row[x] = std::min(row[x], dx * dx + dy * dy);
            }
            // Each row's middle that the segment crosses: everything to the right has one winding more or less.
            const float middle = static_cast<float>(y) + 0.5f;
            // An end exactly on the middle counts as below it for both segments that meet there,
            // so a corner is not counted twice. Level segments are skipped too, which keeps way.y
            // from being 0 in the division.
            if ((from.y <= middle) == (to.y <= middle)) continue;
            const float x = from.x + way.x * (middle - from.y) / way.y;
            // The first pixel whose middle is not left of the crossing: x = 3.2 gives column 3,
            // with its middle at 3.5. Crossings left of the picture count from column 0.
            const int column = std::clamp(static_cast<int>(std::ceil(x - 0.5f)), 0, width);
            winding[static_cast<std::size_t>(y) * (columns + 1) + static_cast<std::size_t>(column)] +=
                from.y < to.y ? 1 : -1;
        }
    }

    Image image(width, height, 1);
    for (int y = 0; y < height; ++y) {
        int around = 0;
        for (int x = 0; x < width; ++x) {
            const auto at = static_cast<std::size_t>(x);
            around += winding[static_cast<std::size_t>(y) * (columns + 1) + at];
            const float away =
                std::sqrt(distance[static_cast<std::size_t>(y) * columns + at]) / static_cast<float>(reach);
            // With a reach of 10, a pixel 5 inside gets 0.75 and one 5 outside 0.25. The outline's
            // y grows upwards, so rows are stored in reverse.
            const float value = 0.5f + (around ? away : -away) / 2;
            *image.At(x, height - 1 - y) = static_cast<std::uint8_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f);
        }
    }
    return image;
}

}  // namespace engine
