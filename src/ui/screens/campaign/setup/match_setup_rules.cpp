/*
 * Derives what the set-up screen shows from heroes and stage data, keeping no state and changing
 * nothing it is given.
 */
#include "ui/screens/campaign/setup/match_setup_rules.h"

#include <algorithm>

#include "ui/components/heroes/hero_slots_helper.h"

namespace ui {

SpawnPreview GetSpawnPreview(int slot, const std::vector<metagame::WaveConfig>& waves,
                             const std::vector<metagame::Enemy>& enemies) {
    SpawnPreview preview;
    std::vector<std::string> factions;
    for (const metagame::WaveConfig& wave : waves) {
        const auto enemy = std::ranges::find(enemies, wave.EnemyId, &metagame::Enemy::Id);
        // Waves of other slots and those with an unknown enemy add nothing, so a slot without
        // waves keeps the default preview.
        if (wave.Slot != slot || enemy == enemies.end()) continue;
        preview.IsBoss |= enemy->IsBoss();
        if (!enemy->Faction().empty() && enemy->Faction() != "neutral") factions.push_back(enemy->Faction());
    }
    // Each entry is weighed by how often its faction occurs: fire, ice, ice weighs 1, 2, 2 and
    // gives ice. In a tie, the faction met first wins.
    const auto most = std::ranges::max_element(
        factions, {}, [&](const std::string& faction) { return std::ranges::count(factions, faction); });
    if (most != factions.end()) preview.Faction = *most;
    return preview;
}

std::vector<std::string> GetTeamFactions(const metagame::HeroList& viewOrder) {
    std::vector<std::string> factions;
    for (const metagame::HeroPtr& hero : HeroSlotsHelper::ToTeamBonusOrder(viewOrder))
        factions.push_back(hero ? hero->Faction() : "");
    return factions;
}

}  // namespace ui
