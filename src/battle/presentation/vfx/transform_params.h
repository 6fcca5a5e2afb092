#pragma once

namespace battle {

/// How an effect is fitted to what it is played for.
struct TransformParams {
    float Scale = 1;
    /// In units of the world, for parts that are shaped by them.
    float Length = 1;
    float MaxLength = 1;
    /// Degrees about the vertical axis.
    float Rotation = 0;
    /// Seconds, for parts that take their timing from here.
    float Duration = 0;
    float Delay = 0;

    static constexpr TransformParams None() { return {}; }
    static constexpr TransformParams WithMaxLength(float length) { return {.MaxLength = length}; }
};

}  // namespace battle
