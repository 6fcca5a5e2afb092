#pragma once

#include <string_view>

#include "battle/simulation/data/match_type.h"
#include "metagame/heroes/hero/hero.h"
#include "visit.h"

// How a sensible player looks after heroes: all goes into the best five.
namespace bot {

// Each hero once, the most promising first; those of one faction, or all.
metagame::HeroList RankHeroes(const Visit& visit, std::string_view faction = {});
// Summons, ascends, levels and equips with what there is.
void TrainSquad(Visit& visit);
// The best five for each of a mode's battles, in an order that chance picks. False when there are too few heroes.
bool LineUp(Visit& visit, battle::MatchType mode, std::string_view faction = {});

}  // namespace bot
