#pragma once

namespace server {

class RouteContext;

// Nobody else has been on this server for a month. Clubs of the house don't count.
bool IsAlone(RouteContext& context);

}  // namespace server
