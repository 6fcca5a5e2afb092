/*
 * Averages level and tier over the filled places of a team and writes the result into the waves,
 * raising the level with the wave number.
 */
#include "metagame/progression/stages/duel_waves.h"

#include <algorithm>

namespace metagame {

std::vector<WaveConfig> MakeDuelWaves(std::vector<WaveConfig> waves, const std::vector<SimpleHeroConfig>& team,
                                      std::int32_t highestLevel) {
    constexpr std::int32_t levelsPerWave = 6;
    std::int32_t heroes = 0, levels = 0, tiers = 0;
    for (const SimpleHeroConfig& hero : team) {
        if (hero.Id.empty()) continue;
        ++heroes;
        levels += hero.Level;
        tiers += static_cast<std::int32_t>(hero.Tier);
    }
    if (heroes == 0) return waves;
    for (WaveConfig& wave : waves) {
        // Wave 1 gets the plain average: with levels adding up to 63 over 3 heroes it has level
        // 21, and wave 3 has 21 + 12 = 33. The clamp below needs a highestLevel of at least 1.
        const std::int32_t level = levels / heroes + levelsPerWave * (wave.Wave - 1);
        wave.HomeLevel = wave.VisitorLevel = std::clamp(level, 1, highestLevel);
        // Adding half the divisor rounds to the nearest tier: a sum of 11 over 3 heroes gives 12 /
        // 3 = 4, not 3.
        wave.HomeTier = wave.VisitorTier = (tiers + heroes / 2) / heroes;
    }
    return waves;
}

}  // namespace metagame
