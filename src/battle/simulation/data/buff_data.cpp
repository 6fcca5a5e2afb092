/*
 * Copies buffs for a target key, tells which effects fit which targets, and looks buffs up by
 * index.
 */
#include "battle/simulation/data/buff_data.h"

namespace battle {

BuffData BuffData::Clone(std::string_view targetKey) const {
    // The copy keeps its Index, so it still points to its entry in the buff table.
    BuffData clone = *this;
    clone.TargetKey = targetKey;
    return clone;
}

bool IsValidTarget(BuffEffectType effect, BuffTargetType target) {
    switch (effect) {
        case BuffEffectType::BaseDamage:
        case BuffEffectType::AttackCooldown:
        case BuffEffectType::CritChance:
        case BuffEffectType::CritMultiplier:
        case BuffEffectType::EnergyRecovery:
            return target == BuffTargetType::All || target == BuffTargetType::Faction ||
                   target == BuffTargetType::Class || target == BuffTargetType::Type;
        case BuffEffectType::HpRecovery:
            return target == BuffTargetType::Barrier;
        // An effect without a case above is refused for every target.
        default:
            return false;
    }
}

const BuffData* BuffCollectionData::GetBuffAtIndex(int index) const {
    if (Buffs.empty()) return nullptr;
    // With five buffs, 4 gives the last one, while 5 and -1 both give the first.
    const bool inTable = index >= 0 && static_cast<std::size_t>(index) < Buffs.size();
    return &Buffs[inTable ? static_cast<std::size_t>(index) : 0];
}

}  // namespace battle
