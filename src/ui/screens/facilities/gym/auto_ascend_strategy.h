#pragma once

#include "ui/screens/facilities/gym/ascension_info.h"

namespace ui::AutoAscendStrategy {

// Merges copies of one hero at the tiers R and E. Those at the front of the list rise, those at its end are used up.
std::vector<AscensionInfo> GetAscensionInfos(const metagame::HeroList& heroes);

}  // namespace ui::AutoAscendStrategy
