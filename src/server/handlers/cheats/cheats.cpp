/*
 * Keeps cheats off by default: settings that don't mention "AllowCheats" refuse them too.
 */
#include "server/handlers/cheats/cheats.h"

#include <nlohmann/json.hpp>

#include "server/route_context.h"

namespace server {

void RequireCheats(const RouteContext& context) {
    Require(context.Settings().value("AllowCheats", false), "This server allows no cheats");
}

}  // namespace server
