#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/assets.h"
#include "engine/core/geometry.h"
#include "engine/motion/curve.h"

namespace engine {

// A value that differs from particle to particle, between two bounds.
struct Spread {
    float low = 0, high = 0;
};

// One source of particles. Lengths are in units of the place where the effect is shown; angles in degrees, counted from
// the right to the left over the top.
struct EmitterDesign {
    std::string sprite = "fx_spark";
    bool glows = false;  // adds its light to what lies below
    float delay = 0;     // seconds before it begins
    float duration = 1;  // seconds for which it gives off particles
    bool loop = false;
    float rate = 0;  // particles a second
    struct Burst {
        float time;
        int count;
    };
    std::vector<Burst> bursts;
    int limit = 300;    // particles at a time
    Spread life{1, 1};  // seconds
    Spread speed{1, 1};
    Spread direction{0, 360};
    Spread size{0.1f, 0.1f};
    Spread turn{0, 0};                   // how it is turned at first
    Spread spin{0, 0};                   // degrees a second
    Vec2 area;                           // particles begin in a rectangle of this size…
    float ring = 0;                      // …or on a circle of this radius, and then fly away from its middle
    Vec2 gravity;                        // change of speed in a second
    float drag = 0;                      // share of the speed that is lost in a second
    bool follows = false;                // particles move with the node once they are there
    bool aims = false;                   // its top turned the way it flies
    std::vector<Color> colors{Color()};  // one of them
    Curve alpha;                         // over the particle's life, 0 to 1
    Curve scale;
};

// An effect: a file of assets/effects.
//
//     {"emitters": [{"sprite": "star", "bursts": ["0 12"], "life": "0.4 0.8", "speed": "2 4", "gravity": "0 -6",
//                    "colors": ["#FFE27A", "#FFFFFF"], "alpha": "0 1, 0.7 1, 1 0", "scale": "0 0.4, 0.2 1, 1 0"}]}
struct EffectDesign {
    std::string name;
    std::vector<EmitterDesign> emitters;

    // Throws with what is wrong.
    static std::shared_ptr<const EffectDesign> Read(std::string_view json, std::string name);
};

template <>
struct AssetType<EffectDesign> {
    static constexpr std::string_view folder = "effects";
    static std::shared_ptr<const EffectDesign> Load(const AssetLocation& location);
};

}  // namespace engine
