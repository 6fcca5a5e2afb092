/*
 * Computes the eases from a table of "in" curves, which Apply selects by the order of the enum and
 * mirrors for the "out" and "in-out" forms. The Flash eases have a function of their own, which
 * goes back to Apply for a single step.
 */
#include "engine/motion/ease.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {
namespace {

constexpr float Pi = std::numbers::pi_v<float>;

// Each curve as its "in" half; the others follow by turning it round.
using InCurve = float (*)(float t, float overshoot);

float Power2(float t, float) {
    return t * t;
}
float Power3(float t, float) {
    return t * t * t;
}
float Power4(float t, float) {
    return t * t * t * t;
}
float Power5(float t, float) {
    return t * t * t * t * t;
}
float Sine(float t, float) {
    return 1 - std::cos(t * Pi / 2);
}
float Exponential(float t, float) {
    // The formula alone would start at 2^-10, about 0.001, instead of 0.
    return t <= 0 ? 0 : std::exp2(10 * (t - 1));
}
float Circle(float t, float) {
    // Keeps the root real if t goes slightly past 1.
    return 1 - std::sqrt(std::max(0.0f, 1 - t * t));
}
float Back(float t, float overshoot) {
    // Below 0 until t reaches overshoot / (overshoot + 1), about 0.63 for the default.
    return t * t * ((overshoot + 1) * t - overshoot);
}

float Elastic(float t, float) {
    if (t <= 0 || t >= 1) return t;
    constexpr float Period = 0.3f;
    return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - Period / 4) * 2 * Pi / Period);
}

float Bounce(float t, float) {
    // The arcs are laid out from the end, so time is turned round first. Height * Part * Part is
    // 1, which makes neighbouring arcs meet exactly at 0.
    float x = 1 - t;
    constexpr float Height = 7.5625f;
    constexpr float Part = 1 / 2.75f;
    if (x < Part) return 1 - Height * x * x;
    if (x < 2 * Part) {
        x -= 1.5f * Part;
        return 1 - (Height * x * x + 0.75f);
    }
    if (x < 2.5f * Part) {
        x -= 2.25f * Part;
        return 1 - (Height * x * x + 0.9375f);
    }
    x -= 2.625f * Part;
    return 1 - (Height * x * x + 0.984375f);
}

// In the order of the enum's groups of three; Apply breaks if either order changes alone.
constexpr InCurve Curves[] = {Sine, Power2, Power3, Power4, Power5, Exponential, Circle, Elastic, Back, Bounce};

// To and fro in equal steps, stronger or weaker with time. An odd number of steps ends at the goal.
float Flash(float t, float overshoot, Ease ease) {
    // The fraction is dropped, so the default overshoot makes one step.
    const int steps = std::max(1, static_cast<int>(overshoot));
    const bool odd = steps % 2 == 1;
    if (t <= 0 || t >= 1) return t >= 1 && odd ? 1.0f : 0.0f;
    if (steps == 1) return Apply(ease == Ease::InFlash ? Ease::InQuad : Ease::OutQuad, t);
    const float place = t * static_cast<float>(steps);
    const float within = place - std::floor(place);
    const float height = static_cast<int>(place) % 2 == 0 ? within : 1 - within;
    float strength = ease == Ease::InFlash ? t : ease == Ease::OutFlash ? 1 - t : 1 - std::abs(2 * t - 1);
    // Lifts the strength to 1 towards the end, as the last of an odd number of steps has to reach
    // the goal even when dying away. With 3 steps, OutFlash at 0.5 has height 0.5 and strength 0.5
    // + 0.5 * 0.0625 = 0.53125.
    if (odd) strength += (1 - strength) * Power4(t, 0);
    return height * strength;
}

}  // namespace

float Apply(Ease ease, float t, float overshoot) {
    if (ease == Ease::Linear) return t;
    if (ease >= Ease::InFlash) return Flash(t, overshoot, ease);
    // OutBack is 26, so index is 25: row 8 is Back, and the remainder 1 means "out". Linear and
    // the Flash eases have left by now, as their index would lie outside the table.
    const int index = static_cast<int>(ease) - 1;
    const InCurve in = Curves[index / 3];
    switch (index % 3) {
        case 0:
            return in(t, overshoot);
        case 1:
            return 1 - in(1 - t, overshoot);
        default:
            // Each half is drawn at half size, which would also halve how far it goes beyond; a
            // larger overshoot makes up for part of that.
            overshoot *= 1.525f;
            return t < 0.5f ? in(2 * t, overshoot) / 2 : 1 - in(2 - 2 * t, overshoot) / 2;
    }
}

}  // namespace engine
