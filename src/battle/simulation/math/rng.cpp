#include "battle/simulation/math/rng.h"

namespace battle {

Fix64 Rng::Gen(Fix64 a, Fix64 b) {
    return Min(a, b) + Abs(b - a) * Gen();
}

Fix64 Rng::GenNormal() {
    const Fix64 sine = Sin(Fix64(2) * Fix64::Pi * Gen());
    // Zero has no logarithm; the smallest value above it stands in.
    const Fix64 draw = Max(Gen(), Fix64::FromRaw(1));
    return sine * Sqrt(Fix64(-2) * Ln(draw));
}

}  // namespace battle
