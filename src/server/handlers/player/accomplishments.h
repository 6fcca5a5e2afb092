/*
 * Counts a player's accomplishments by name and tells which were reached.
 */
#pragma once

#include <string>

namespace server {

class RouteContext;

bool HasAccomplished(RouteContext& context, const std::string& name);
void CountAccomplishment(RouteContext& context, const std::string& name);

}  // namespace server
