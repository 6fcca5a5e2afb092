#pragma once

#include <string>
#include <vector>

#include "metagame/heroes/hero/hero.h"

namespace ui {

// The gym has places for the hero who rises and for this many who are merged into it.
inline constexpr int MaxMergedHeroes = 2;

// One ascension, as the player or a strategy has put it together.
struct AscensionInfo {
    // The hero who rises comes first.
    std::vector<std::string> GetHeroIds() const;

    metagame::HeroPtr CurrentHero;
    metagame::HeroList MergedHeroes;
    bool IsChecked = true;
};

// How many heroes the next tier takes; 0 when the gym can't lift this hero.
int CountHeroesToMerge(const metagame::Hero& hero);

// Whether all its heroes are still there, and still what the next tier asks for.
bool IsStillPossible(const AscensionInfo& ascension, const metagame::MetagameProvider& provider);

// A hero that is only shown.
metagame::HeroPtr CreateFinalHero(const AscensionInfo& ascension, const metagame::MetagameProvider& provider);

}  // namespace ui
