#pragma once

namespace server {

class Guild;
class RouteContext;

// A club of the house that leads a guild unlocks each boss as soon as the guild's points allow it.
void LetHouseUnlockBosses(RouteContext& context, Guild& guild);

}  // namespace server
