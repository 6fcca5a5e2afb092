/*
 * Names network states by their position, so the list has to keep the enum's order; a value beyond
 * it throws.
 */
#include "session/transport/tavrin_types.h"

#include <array>

namespace session {

const char* NameOf(TavrinNetWorkState state) {
    static constexpr std::array Names = {"Closed",       "Connecting", "FailToConnect", "Connected",
                                         "Disconnected", "Timeout",    "Error",         "Kicked"};
    return Names.at(static_cast<std::size_t>(state));
}

}  // namespace session
