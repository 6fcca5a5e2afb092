#pragma once

#include <span>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/render/image.h"

namespace engine {

// A piece of an outline. Outlines are closed; what they wind around is inside.
struct Segment {
    Vec2 from, to;
};

// Draws for each pixel how far it is from the outline: 0.5 on it, rising by one over 2 × reach pixels towards the
// inside. Coordinates are pixels from the image's bottom left corner.
Image DrawDistanceField(std::span<const Segment> outline, int width, int height, int reach);

}  // namespace engine
