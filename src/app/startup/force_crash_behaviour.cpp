/*
 * Carries out a requested failure in the next update: an abort, a plain exception, or one that the
 * standard library throws.
 */
#include "app/startup/force_crash_behaviour.h"

#include <cstdlib>
#include <optional>
#include <stdexcept>
#include <tuple>
#include <utility>
#include <vector>

namespace app {

void ForceCrashBehaviour::OnUpdate() {
    // Taken and reset in one step, because a case that throws never gets past the switch and would
    // fail again in every frame.
    switch (std::exchange(selectedCrash_, CrashType::None)) {
        case CrashType::None:
            break;
        case CrashType::EngineFatal:
            std::abort();
        case CrashType::ThrowException:
            throw std::runtime_error("A crash that was asked for");
        case CrashType::NullRef:
            std::ignore = std::optional<int>().value();
            break;
        case CrashType::IndexOutOfBounds:
            std::ignore = std::vector<int>(1).at(2);
            break;
    }
}

}  // namespace app
