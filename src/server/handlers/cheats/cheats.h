#pragma once

namespace server {

class RouteContext;

// Refuses the request unless this server is one for development: "AllowCheats" in its settings.
void RequireCheats(const RouteContext& context);

}  // namespace server
