#pragma once

#include "../player.h"
#include "metagame/heroes/hero/hero.h"

namespace bot {

// Whether the hero's screen would allow one more level.
bool CanLevelUp(Player& player, const metagame::Hero& hero);

}  // namespace bot
