#pragma once

#include <cstdint>
#include <vector>

#include "metagame/economy/currencies/currency.h"
#include "metagame/heroes/hero/hero.h"

// What the game, which shows the effect of a call at once, and its server, which settles it, have to see alike.
namespace metagame {

// The order in which heroes count as the player's best: by their own level, then tier, then id.
bool IsAboveByTopBaseLevel(const Hero& a, const Hero& b);

// The first five among those not on trial; heroes alike in level and tier come by their ids.
HeroList GetTop5NonTrialHeroesByBaseLevel(const HeroList& heroes);

// Whether a hero's next ascension accepts the other one.
bool CanConsume(const Hero& hero, const Hero& other);

// What was paid for a hero's levels. A reset gives it back.
std::vector<Currency> GetHeroSpentPerCurrency(const MetagameHeroConfig& config, std::int32_t baseLevel);
std::vector<Currency> GetCashBackFromHeroSpentPerCurrency(const MetagameHeroConfig& config, std::int32_t baseLevel);
// For common heroes that leave: their levels and a little more. Others give nothing.
std::vector<Currency> GetRetireCashBack(const MetagameHeroConfig& config, const HeroList& heroes);

}  // namespace metagame
