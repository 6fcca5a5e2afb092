#pragma once

#include <vector>

#include "engine/ui/picture.h"

namespace ui {

using namespace engine;

// Paints the picture beside it in one to three stripes.
class StripColorPattern final : public Widget {
public:
    // Where stripes meet, as shares of the picture: two at the middle one, three at the others.
    float leftRange = 1.0f / 3, midRange = 0.5f, rightRange = 2.0f / 3;

    // From the left, or from the bottom. Any other number of colours leaves the picture plain.
    void Setup(bool isHorizontal, const std::vector<Color>& colors);

private:
    std::vector<Ref<Node>> stripes_;
};

}  // namespace ui
