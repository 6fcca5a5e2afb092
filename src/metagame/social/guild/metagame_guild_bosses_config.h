#pragma once

#include <cstdint>
#include <string>
#include <tuple>
#include <vector>

#include "base/ordered_map.h"
#include "metagame/progression/stages/metagame_stages_config.h"

namespace metagame {

// The bosses that guilds fight.
struct MetagameGuildBossesConfig {
    // What a fight pays that reaches the damage, beside what lesser damage pays.
    struct GuildBossDamageRewardConfig {
        std::int64_t Damage = 0;
        std::vector<Reward> Rewards;
        FIELDS(Damage, Rewards)
    };

    // A boss, with the stage on which it is fought.
    struct MetagameGuildBossStageConfig : MetagameStagesConfig::StageConfig {
        // How many of the rewards a damage reaches. They stand in ascending order.
        std::int32_t GetRewardCount(std::int64_t damage) const;
        // An unlock lasts for a day; a boss that costs nothing is always open.
        bool IsUnlocked(std::int64_t unlockedAt, std::int64_t now) const;

        std::string BossKey;
        std::string EnemyId;                    // whom screens show
        std::int32_t DailyLimit = 0;            // tries, before what the VIP level adds
        std::int32_t UnlockActivityPoints = 0;  // below 1: needs no unlocking
        std::vector<Reward> UiRewards;
        std::vector<GuildBossDamageRewardConfig> DamageRewardConfigs;

        // Those of the stage, and its own.
        template <class Self>
        static auto AllFields(Self& self) {
            return std::tuple_cat(self.StageConfig::Fields(),
                                  std::tie(self.BossKey, self.EnemyId, self.DailyLimit, self.UnlockActivityPoints,
                                           self.UiRewards, self.DamageRewardConfigs));
        }
        auto Fields() { return AllFields(*this); }
        auto Fields() const { return AllFields(*this); }
        static std::string_view FieldNames();
    };

    // The boss that is fought on a stage; null when it is none of theirs.
    const MetagameGuildBossStageConfig* FindByStageId(std::int32_t stageId) const;

    base::OrderedMap<std::string, MetagameGuildBossStageConfig> Bosses;
    FIELDS(Bosses)
};

}  // namespace metagame
