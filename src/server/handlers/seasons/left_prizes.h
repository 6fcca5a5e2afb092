#pragma once

namespace server {

class RouteContext;

// Writes to the player with the prizes that ended seasons still hold. Those of passes stay where they are: the page of
// a pass asks for them.
void MailLeftPrizes(RouteContext& context);

}  // namespace server
