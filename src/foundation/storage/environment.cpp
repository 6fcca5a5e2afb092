/*
 * Keeps the one environment of the process, with default values until SetEnvironment replaces it
 * whole; references handed out earlier then show the new values.
 */
#include "foundation/storage/environment.h"

#include <utility>

namespace foundation {
namespace {

EnvironmentData& Current() {
    static EnvironmentData environment;
    return environment;
}

}  // namespace

const EnvironmentData& Addresses::Environment() {
    return Current();
}
void Addresses::SetEnvironment(EnvironmentData environment) {
    Current() = std::move(environment);
}

}  // namespace foundation
