#pragma once

#include <optional>
#include <utility>

#include "battle/simulation/math/fix64.h"

namespace battle {

/// The real roots of a·x² + b·x + c = 0, the one with the smaller numerator first; nothing when there is none.
/// With a = 0 the single root comes twice; a = b = 0 has no root.
std::optional<std::pair<Fix64, Fix64>> SolveQuadratic(Fix64 a, Fix64 b, Fix64 c);

}  // namespace battle
