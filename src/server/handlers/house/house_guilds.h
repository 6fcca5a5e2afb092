#pragma once

namespace server {

class RouteContext;

// Founds those guilds of the house that aren't there yet. They take everybody.
void FoundHouseGuilds(RouteContext& context);

}  // namespace server
