/*
 * Makes the copy of an enemy definition that a single enemy owns, and searches its abilities and
 * resistances, where a missing list counts as no match.
 */
#include "battle/simulation/data/enemy_data.h"

#include "battle/simulation/core/recycler.h"

namespace battle {

std::shared_ptr<EnemyData> EnemyData::Clone(battle::Team team, std::string_view faction) const {
    // Copies the pointers to abilities and resistances, not the lists, so all copies share them.
    // The faction text isn't copied either and must outlive the clone.
    auto clone = MakeRecycled<EnemyData>(*this);
    clone->Team = team;
    clone->Faction = faction;
    clone->Stats = Stats.Clone();
    return clone;
}

const EnemyAbilityData* EnemyData::GetAbility(EnemyAbilityType type) const {
    if (!Abilities) return nullptr;
    for (const EnemyAbilityData& ability : *Abilities) {
        if (ability.Type == type) return &ability;
    }
    return nullptr;
}

std::optional<int> EnemyData::GetEffectResist(AttackEffectType type) const {
    if (!EffectResist) return std::nullopt;
    for (const auto& [effect, value] : *EffectResist) {
        if (effect == type) return value;
    }
    return std::nullopt;
}

}  // namespace battle
