#pragma once

#include <string>

#include "metagame/heroes/hero/hero.h"
#include "protocol/data_portrait.pb.h"

namespace server {

class RouteContext;

// The portrait of a kind of hero; a new one when the player never had such a hero.
protos::DataPortrait& GetPortrait(RouteContext& context, const std::string& heroKey);
// The player has a hero of that tier now. True when they never had one of its kind.
bool RaisePortrait(RouteContext& context, const metagame::Hero& hero);

}  // namespace server
