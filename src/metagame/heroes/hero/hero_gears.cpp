/*
 * Puts a piece of gear at the index that its slot has in Gears::Slots, where it replaces the piece
 * worn there before.
 */
#include "metagame/heroes/hero/hero_gears.h"

#include <algorithm>

#include "metagame/heroes/gear/gear.h"

namespace metagame {

void HeroGears::EquipGear(const std::shared_ptr<Gear>& gear) {
    const auto slot = std::ranges::find(Gears::Slots, gear->Slot());
    if (slot != Gears::Slots.end()) gears_[static_cast<std::size_t>(slot - Gears::Slots.begin())] = gear;
}

bool HeroGears::IsAnyGearSlotFree() const {
    return std::ranges::all_of(gears_, [](const std::shared_ptr<Gear>& gear) { return !gear; });
}

}  // namespace metagame
