/*
 * Turns the damage dealt to a guild boss into a list of rewards. It goes through the reward steps
 * that the damage reaches, and replaces a reward that stands for a boss's chest with what
 * OpenChest yields. Nothing is granted here; that is left to the caller.
 */
#include "server/handlers/guild/boss_rewards.h"

#include <algorithm>
#include <iterator>

#include "server/handlers/economy/chests.h"
#include "server/own_config.h"
#include "server/route_context.h"

namespace server {

using metagame::Reward;

namespace {

// content/server/guild_boss_chests.json: the chest of random gear that each boss's chest stands for.
struct GuildBossChests {
    base::OrderedMap<std::string, std::string> Contents;
    FIELDS(Contents)
};

}  // namespace

std::vector<Reward> GetBossRewards(RouteContext& context,
                                   const metagame::MetagameGuildBossesConfig::MetagameGuildBossStageConfig& boss,
                                   std::int64_t damage) {
    const auto& chests = OwnConfig<GuildBossChests>(context, "guild_boss_chests").Contents;
    std::vector<Reward> rewards;
    // Steps add up: a count of 3 pays the rewards at 0, 1 and 2, not just the highest.
    for (std::int32_t i = 0; i < boss.GetRewardCount(damage); ++i) {
        for (const Reward& reward : boss.DamageRewardConfigs[static_cast<std::size_t>(i)].Rewards) {
            // The type of the reward is the key. One that isn't in the table is no boss's chest
            // and is passed on unchanged.
            const std::string* content = chests.Find(reward.Type);
            if (!content) {
                rewards.push_back(reward);
                continue;
            }
            // The amount carries over, so a reward of two boss's chests asks for two of the chest
            // behind it.
            std::ranges::move(OpenChest(context, {metagame::Categories::Chest, *content, reward.Amount}),
                              std::back_inserter(rewards));
        }
    }
    return rewards;
}

}  // namespace server
