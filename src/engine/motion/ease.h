#pragma once

#include <cstdint>

namespace engine {

// How a change is spread over its time. In: slow at the beginning; Out: slow at the end.
enum class Ease : std::uint8_t {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InElastic,
    OutElastic,
    InOutElastic,
    InBack,   // draws back first
    OutBack,  // goes too far and comes back
    InOutBack,
    InBounce,
    OutBounce,
    InOutBounce,
    InFlash,   // to the goal and back, again and again; ever stronger
    OutFlash,  // the same, dying away
    InOutFlash,
};

inline constexpr int EaseCount = 34;

// What tweens use when nothing else is said.
inline constexpr Ease DefaultEase = Ease::OutQuad;
inline constexpr float DefaultOvershoot = 1.70158f;

// Maps the share of time that has gone by, 0 to 1, to the share of the change. Overshoot: how far the Back eases go
// beyond, and how often the Flash eases go to and fro (an odd number ends at the goal).
float Apply(Ease ease, float t, float overshoot = DefaultOvershoot);

}  // namespace engine
