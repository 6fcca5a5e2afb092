#pragma once

#include <cstdint>
#include <vector>

#include "metagame/heroes/hero/hero.h"
#include "metagame/progression/stages/enemy.h"
#include "metagame/progression/stages/metagame_stages_config.h"

namespace metagame {

struct MetagameGearConfig;

// Whom the player meets on a stage, for the game and its server.
class StageFighters {
public:
    StageFighters(const MetagameHeroConfig& heroes, const MetagameGearConfig& gears) : heroes_(heroes), gears_(gears) {}

    // Every kind of enemy that the stage's waves and its other enemies bring, weaker with each attempt that was lost.
    std::vector<Enemy> GetStageEnemies(const MetagameStagesConfig::StageConfig& stage, std::int32_t attempts) const;
    // With their gear on; null for empty places. Nobody when the other side is no team.
    HeroList GetOpponentHeroes(const MetagameStagesConfig::StageConfig& stage) const;
    // From the configuration, with the figures of its level and tier.
    void EnrichEnemy(Enemy& enemy) const;

private:
    const MetagameHeroConfig& heroes_;
    const MetagameGearConfig& gears_;
};

}  // namespace metagame
