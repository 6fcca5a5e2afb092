#pragma once

#include <vector>

#include "engine/core/geometry.h"

namespace foundation {

// Colours and alphas at moments between 0 and 1, sorted by time, with even passages between them.
struct Gradient {
    struct Key {
        engine::Color Color;  // of alpha keys only the alpha counts, of colour keys the rest
        float Time = 0;
    };
    std::vector<Key> ColorKeys;
    std::vector<Key> AlphaKeys;

    engine::Color Evaluate(float time) const;
};

namespace GradientUtils {
// Blends two gradients; the result has a key wherever one of them has.
Gradient Lerp(const Gradient& a, const Gradient& b, float t);
}  // namespace GradientUtils

}  // namespace foundation
