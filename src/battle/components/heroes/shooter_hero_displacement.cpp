/*
 * Lays out offsets on concentric rings, inner ring first, and hands out the earliest free one.
 * GetNext and Retrieve change a slot's flag and takenCount_ together, because AvailableCount
 * relies on the count instead of scanning the slots.
 */
#include "battle/components/heroes/shooter_hero_displacement.h"

#include <algorithm>

#include "battle/simulation/core/constants.h"

namespace battle {

namespace {

struct Ring {
    int Count;
    Fix64 Radius;
};

constexpr Ring Rings[] = {
    {6, Fix64(336) / 1000}, {12, Fix64(564) / 1000}, {20, Fix64(790) / 1000}, {50, Fix64(1217) / 1000}};

}  // namespace

ShooterHeroDisplacement::ShooterHeroDisplacement() {
    for (const auto& [count, radius] : Rings) {
        for (int i = 0; i < count && static_cast<int>(slots_.size()) < Constants::MaxHeroesOnShooter - 1; ++i) {
            // Spreads the ring evenly: with a count of 6, index 2 stands at 120 degrees.
            const Fix64 angle = Fix64(i * 360) / count * Fix64::Deg2Rad;
            slots_.push_back({{Cos(angle) * radius, Sin(angle) * radius}, false});
        }
    }
}

Vec2 ShooterHeroDisplacement::GetNext() {
    const auto slot = std::ranges::find(slots_, false, &Slot::IsTaken);
    if (slot == slots_.end()) return {};
    slot->IsTaken = true;
    ++takenCount_;
    return slot->Offset;
}

void ShooterHeroDisplacement::Retrieve(Vec2 offset) {
    // The match is exact, so pass the offset just as GetNext returned it. The middle matches no
    // slot and is ignored.
    const auto slot = std::ranges::find(slots_, offset, &Slot::Offset);
    if (slot == slots_.end() || !slot->IsTaken) return;
    slot->IsTaken = false;
    --takenCount_;
}

}  // namespace battle
