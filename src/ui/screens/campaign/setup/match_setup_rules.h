#pragma once

#include <cstddef>
#include <string>
#include <vector>

#include "metagame/heroes/hero/hero.h"
#include "metagame/progression/stages/enemy.h"
#include "metagame/progression/stages/stage_parts.h"

namespace ui {

// What will come out of a portal.
struct SpawnPreview {
    bool IsBoss = false;
    std::string Faction;  // that of most waves; empty when all are neutral

    bool operator==(const SpawnPreview&) const = default;
};
SpawnPreview GetSpawnPreview(int slot, const std::vector<metagame::WaveConfig>& waves,
                             const std::vector<metagame::Enemy>& enemies);

// Of a team in the pitch's order: its factions as the lamps of the bonus show them, empty for a free place.
std::vector<std::string> GetTeamFactions(const metagame::HeroList& viewOrder);

}  // namespace ui
