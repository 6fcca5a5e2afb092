/*
 * Solves through the discriminant, after a linear branch, since the general formula divides by a.
 */
#include "battle/simulation/math/quadratic.h"

namespace battle {

std::optional<std::pair<Fix64, Fix64>> SolveQuadratic(Fix64 a, Fix64 b, Fix64 c) {
    if (a == Fix64::Zero) {
        if (b == Fix64::Zero) return std::nullopt;
        const Fix64 root = -c / b;
        return std::pair(root, root);
    }
    const Fix64 discriminant = b * b - Fix64(4) * a * c;
    if (discriminant < Fix64::Zero) return std::nullopt;
    const Fix64 root = Sqrt(discriminant);
    // A negative a reverses the order: a = -1, b = 0, c = 1 gives (1, -1).
    return std::pair((-b - root) / Fix64(2) / a, (-b + root) / Fix64(2) / a);
}

}  // namespace battle
