#pragma once

#include "visit.h"

// What a sensible player does beside heroes and battles.
namespace bot {

// Idle rewards, bounties, gifts, a guild, and what the stores give for anything but diamonds and gold.
void DoChores(Visit& visit);
// Whatever has a red dot, and what waits in the bag.
void CollectPrizes(Visit& visit);

}  // namespace bot
