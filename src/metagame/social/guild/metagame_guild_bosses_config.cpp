/*
 * Works out which rewards a damage reaches, whether a boss is open and which boss belongs to a
 * stage, from the configured values alone.
 */
#include "metagame/social/guild/metagame_guild_bosses_config.h"

#include <algorithm>

#include "foundation/time/date_time.h"
#include "metagame/framework/config/configuration.h"

namespace metagame {

using BossStage = MetagameGuildBossesConfig::MetagameGuildBossStageConfig;

std::string_view BossStage::FieldNames() {
    // The view that is returned needs text that stays alive, hence the static. The names stand in
    // the same order as the fields in AllFields.
    static const std::string names = std::string(StageConfig::FieldNames()) +
                                     ", BossKey, EnemyId, DailyLimit, UnlockActivityPoints, UiRewards, "
                                     "DamageRewardConfigs";
    return names;
}

std::int32_t BossStage::GetRewardCount(std::int64_t damage) const {
    // The index of the first reward out of reach is the count. With damages 100, 500 and 1000, a
    // damage of 500 stops at index 2 and gives 2; 1000 finds none and gives 3.
    const auto missed = std::ranges::find_if(
        DamageRewardConfigs, [damage](const GuildBossDamageRewardConfig& reward) { return reward.Damage > damage; });
    return static_cast<std::int32_t>(missed - DamageRewardConfigs.begin());
}

bool BossStage::IsUnlocked(std::int64_t unlockedAt, std::int64_t now) const {
    // The last second of the day still counts as open.
    return UnlockActivityPoints < 1 || now <= unlockedAt + foundation::SecondsPerDay;
}

const BossStage* MetagameGuildBossesConfig::FindByStageId(std::int32_t stageId) const {
    const auto boss = std::ranges::find_if(Bosses, [stageId](const auto& each) { return each.second.Id == stageId; });
    return boss == Bosses.end() ? nullptr : &boss->second;
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameGuildBossesConfig>;
