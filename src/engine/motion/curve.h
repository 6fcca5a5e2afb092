#pragma once

#include <string_view>
#include <vector>

namespace engine {

// A line through given points, smooth where the slopes on both sides of a point agree.
class Curve {
public:
    struct Key {
        float time = 0;
        float value = 0;
        float slopeIn = 0;   // on the side before the point
        float slopeOut = 0;  // on the side after it
    };

    Curve() = default;
    // Keys come in the order of their times.
    explicit Curve(std::vector<Key> keys) : keys_(std::move(keys)) {}
    // Slopes are chosen so that the line is smooth and doesn't overshoot its points.
    struct Point {
        float time, value;
    };
    static Curve Through(const std::vector<Point>& points);
    static Curve Constant(float value) { return Through({{0, value}}); }

    // Before the first and after the last key the line is level. A curve without keys is 0.
    float At(float time) const;

    bool Empty() const { return keys_.empty(); }
    float Length() const { return keys_.empty() ? 0 : keys_.back().time; }
    const std::vector<Key>& Keys() const { return keys_; }

private:
    std::vector<Key> keys_;
};

// How curves are written in data and view files: "0 0, 0.3 1.2, 1 1", each point its time and its value; or four
// numbers for a point with its slopes. Throws std::invalid_argument.
void Parse(std::string_view text, Curve& curve);

}  // namespace engine
