#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/record.h"
#include "battle/simulation/data/field_types.h"
#include "battle/simulation/math/fix64.h"

namespace battle {

struct BuffData {
    /// Position in the battle's buff table.
    int Index = 0;
    BuffEffectType EffectType = BuffEffectType::BaseDamage;
    BuffRarityType RarityType = BuffRarityType::Rare;
    BuffTargetType TargetType = BuffTargetType::All;
    /// The faction, class or type it is for; set when the buff is offered.
    std::string TargetKey;
    Fix64 BaseValue;

    BuffData Clone(std::string_view targetKey) const;

    FIELDS(Index, EffectType, RarityType, TargetType, TargetKey, BaseValue)
};

/// Whether an effect can go to such a target at all.
bool IsValidTarget(BuffEffectType effect, BuffTargetType target);

/// A chosen buff: its index in the table and its target key.
using BuffInput = std::pair<int, std::string>;

struct BuffCollectionData {
    std::vector<BuffData> Buffs;
    /// Buffs that apply from the start.
    std::vector<BuffInput> InitialBuffInputs;
    std::vector<std::string> HeroFactions;
    std::vector<std::string> HeroClasses;
    std::vector<std::string> HeroTypes;

    /// Any index outside the table means the first buff; nothing when the table is empty.
    const BuffData* GetBuffAtIndex(int index) const;
};

}  // namespace battle
