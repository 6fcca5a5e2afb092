/*
 * Turns a stage's configuration into the enemies and opposing heroes that are met there.
 * GetStageEnemies creates each enemy, has EnrichEnemy fill in its base figures and then applies
 * the stage's percentages. GetOpponentHeroes does the like for a team through HeroEnricher. Both
 * configurations are held by reference, so they must outlive the StageFighters object.
 */
#include "metagame/progression/stages/stage_fighters.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/core/numbers.h"
#include "metagame/heroes/hero/hero_enricher.h"

namespace metagame {

// Overwrites Stats and DiceRollFactor, so any scaling has to come after this call. A missing tier
// throws before the enemy is changed.
void StageFighters::EnrichEnemy(Enemy& enemy) const {
    const auto& info = heroes_.GetEnemyInfo(enemy.EnemyKey());
    const auto* tier = heroes_.GetTierConfig(enemy.Tier(), info.Metadata.Faction);
    if (!tier) throw std::out_of_range("There is no tier for enemy " + enemy.EnemyKey());
    enemy.Attributes().Stats = info.Metadata.Stats;
    enemy.Attributes().DiceRollFactor = HeroEnricher(heroes_, gears_).GetDiceRollFactor(*tier, enemy.Level());
    const auto shared = heroes_.Enemies.Share(info);
    // Shares ownership with the whole enemy info but points at its Metadata member, so the info
    // stays alive as long as an enemy uses it.
    enemy.SetMetadata({shared, &shared->Metadata});
}

std::vector<Enemy> StageFighters::GetStageEnemies(const MetagameStagesConfig::StageConfig& stage,
                                                  std::int32_t attempts) const {
    float attemptFactor = 1;
    const float attemptMult = static_cast<float>(stage.EnemiesAttemptMult) / 100.0f;
    // Multiplies once per attempt: at 90 percent, two attempts give 0.9 * 0.9 = 0.81. With no
    // attempts the factor stays 1.
    for (std::int32_t i = 0; i < attempts; ++i) attemptFactor *= attemptMult;

    std::vector<Enemy> enemies;
    const auto add = [&](const std::string& id, std::int32_t level, std::int32_t tier) {
        // The reference holds only until the next emplace_back, which may move the elements; it is
        // not kept beyond this call.
        Enemy& enemy = enemies.emplace_back(id, level, static_cast<TierType>(tier));
        EnrichEnemy(enemy);
        EnemyAttributes& attributes = enemy.Attributes();
        const float factor =
            static_cast<float>(attributes.DiceRollFactor) * static_cast<float>(stage.EnemiesMult) / 100.0f;
        // The added half is for rounding to nearest: a factor of 15 at 150 percent makes 22.5, so
        // 23.0 goes into the conversion.
        attributes.DiceRollFactor = engine::ToInt32(factor + 0.5f);
        attributes.DiceRollAttemptFactor *= attemptFactor;
    };
    // Waves often name the same enemy again, so an entry is skipped when key, level and tier all
    // match one already in the list.
    const auto addOnce = [&](const std::string& id, std::int32_t level, std::int32_t tier) {
        const bool isKnown = std::ranges::any_of(enemies, [&](const Enemy& enemy) {
            return enemy.EnemyKey() == id && enemy.Level() == level && enemy.Tier() == static_cast<TierType>(tier);
        });
        if (!isKnown) add(id, level, tier);
    };
    for (const WaveConfig& wave : stage.Waves) {
        addOnce(wave.EnemyId, wave.HomeLevel, wave.HomeTier);
        // The visitor side counts only against an opponent. Where its level and tier equal the
        // home side's, addOnce drops it.
        if (stage.HasOpponent()) addOnce(wave.EnemyId, wave.VisitorLevel, wave.VisitorTier);
    }
    // These are added without the check for duplicates, so one may repeat an entry from the waves.
    for (const WaveDynamicEnemyConfig& enemy : stage.DynamicEnemies) {
        add(enemy.DynamicEnemyId, enemy.DynamicLevel, enemy.DynamicTier);
    }
    return enemies;
}

HeroList StageFighters::GetOpponentHeroes(const MetagameStagesConfig::StageConfig& stage) const {
    HeroList heroes;
    if (!stage.HasOpponent()) return heroes;
    const HeroEnricher enricher(heroes_, gears_);
    for (const SimpleHeroConfig& config : stage.OpponentHeroes()) {
        HeroPtr& hero = heroes.emplace_back();
        // The null pointer stays in the list, so that the heroes after an empty place keep their
        // positions.
        if (config.Id.empty()) continue;
        hero = std::make_shared<Hero>();
        hero->SetItemInfoId(config.Id);
        hero->SetBaseLevel(config.Level);
        hero->SetTier(config.Tier);
        hero->SetIsResonated(config.IsResonated);
        GearList gears;
        for (const StageHeroGearConfig& gear : config.Gears) {
            gears.push_back(std::make_shared<Gear>(gear.GearKey, gear.Exp, gear.Faction));
        }
        // Comes last, after key, level, tier and resonance have been set on the hero.
        enricher.EnrichEnemy(*hero, gears);
    }
    return heroes;
}

}  // namespace metagame
