#include "server/handlers/guild/boss_rewards.h"

#include "foundation/json/fill.h"
#include "foundation/util/rng.h"
#include "metagame/economy/chests/chest_helper.h"
#include "metagame/heroes/gear/metagame_gear_config.h"
#include "server/configurations.h"
#include "server/typed_config.h"

namespace server {

using metagame::Reward;

namespace {

// content/server/guild_boss_chests.json: the chest of random gear that each boss's chest stands for.
struct GuildBossChests {
    engine::OrderedMap<std::string, std::string> Contents;
    BATTLE_FIELDS(Contents)
};

const GuildBossChests& GetChests(const RouteContext& context) {
    return context.OwnConfigs().As<GuildBossChests>("guild_boss_chests", [](const std::string& json) {
        const auto chests = std::make_shared<GuildBossChests>();
        foundation::FillFromJson(*chests, json);
        return chests;
    });
}

}  // namespace

std::vector<Reward> GetBossRewards(RouteContext& context,
                                   const metagame::MetagameGuildBossesConfig::MetagameGuildBossStageConfig& boss,
                                   std::int64_t damage) {
    foundation::Utils::Rng rng(context.Random()());
    std::vector<Reward> rewards;
    for (std::int32_t i = 0; i < boss.GetRewardCount(damage); ++i) {
        for (const Reward& reward : boss.DamageRewardConfigs[static_cast<std::size_t>(i)].Rewards) {
            const std::string* content =
                reward.Category == "chest" ? GetChests(context).Contents.Find(reward.Type) : nullptr;
            const std::vector<Reward> opened =
                content ? metagame::Chests::GenerateChestContentReward(
                              *content, reward.Amount, Config<metagame::MetagameGearConfig>(context), rng)
                        : std::vector{reward};
            rewards.insert(rewards.end(), opened.begin(), opened.end());
        }
    }
    return rewards;
}

}  // namespace server
