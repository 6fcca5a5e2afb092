#pragma once

#include <array>
#include <cstddef>
#include <memory>
#include <string_view>

#include "metagame/heroes/gear/gears.h"

namespace metagame {

class Gear;

// What a hero wears: one piece in each slot.
class HeroGears {
public:
    using List = std::array<std::shared_ptr<Gear>, Gears::Slots.size()>;

    // Into the piece's own slot; a piece of no known slot is ignored.
    void EquipGear(const std::shared_ptr<Gear>& gear);
    void SetGear(std::size_t slot, std::shared_ptr<Gear> gear) { gears_.at(slot) = std::move(gear); }
    void RemoveAllGears() { gears_ = {}; }

    // Null when nothing is worn there.
    const std::shared_ptr<Gear>& GetGear(std::string_view slot) const { return gears_[GetIndexForGearSlot(slot)]; }
    const List& GearsList() const { return gears_; }
    // The hero wears nothing at all.
    bool IsAnyGearSlotFree() const;
    static std::size_t GetIndexForGearSlot(std::string_view slot) { return Gears::GetIndexForGearSlot(slot); }

private:
    List gears_;
};

}  // namespace metagame
