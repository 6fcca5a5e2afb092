#include "server/handlers/guild/boss_rewards.h"

#include <algorithm>
#include <iterator>

#include "foundation/json/fill.h"
#include "server/configurations.h"
#include "server/handlers/economy/chests.h"
#include "server/route_context.h"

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
    std::vector<Reward> rewards;
    for (std::int32_t i = 0; i < boss.GetRewardCount(damage); ++i) {
        for (const Reward& reward : boss.DamageRewardConfigs[static_cast<std::size_t>(i)].Rewards) {
            const std::string* content = GetChests(context).Contents.Find(reward.Type);
            if (!content) {
                rewards.push_back(reward);
                continue;
            }
            std::ranges::move(OpenChest(context, {"chest", *content, reward.Amount}), std::back_inserter(rewards));
        }
    }
    return rewards;
}

}  // namespace server
