#pragma once

#include "ui/screens/facilities/gym/ascension_info.h"

namespace ui::SmartAscendStrategy {

// Lifts untrained rare heroes from Rx to E, three for one. Each faction has two rare heroes; which of them rises is
// chosen so that the new E copies come in twos, as the tier after that needs them.
std::vector<AscensionInfo> GetAscensionInfos(const metagame::HeroList& heroes);

}  // namespace ui::SmartAscendStrategy
