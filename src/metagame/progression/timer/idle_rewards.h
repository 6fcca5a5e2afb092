#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "metagame/economy/rewards/reward.h"
#include "metagame/progression/stages/metagame_stages_config.h"

namespace protos {
class DataTimer;
}

namespace metagame {

struct MetagameGearConfig;
struct MetagameTimerConfig;
struct MetagameVIPConfig;

// By what idle rewards gather: the rules, and how far the player is.
struct IdleRewardRules {
    // With what the VIP level adds.
    std::int64_t GetAmount(const MetagameStagesConfig::TimerRewardConfig& reward, std::int64_t times) const;

    const MetagameTimerConfig& Timer;
    const MetagameStagesConfig::StageConfig& Stage;  // of the campaign, that the player has reached
    const MetagameGearConfig& Gears;                 // that come out of chests
    const MetagameVIPConfig& VIP;
    std::int64_t VIPExp = 0;
};

// What gathers while the player is away. The game and its server work it out alike.
struct IdleRewards {
    IdleRewards() = default;
    explicit IdleRewards(const protos::DataTimer& message);
    protos::DataTimer ToProto() const;

    // Turns the time since the last refresh into rewards. True when chests were among them: those the server has to
    // draw too.
    bool Refresh(const IdleRewardRules& rules, std::int64_t now);
    // What so many seconds are worth, without touching what has gathered.
    static std::vector<Reward> GetRewardsFor(const IdleRewardRules& rules, std::int64_t seconds, std::int64_t now);

    // The game's counters run in whole multiples of a reward's cooldown. What is carried over follows them, so that a
    // reward has gathered when its counter says so. For the server, after log-ins and collections.
    void FollowCounters(const IdleRewardRules& rules);

    std::int32_t GetFastRewardUses(std::int64_t now) const {
        return now < NextFastRewardReset ? LastFastRewardCount : 0;
    }
    void UseFastReward(const MetagameTimerConfig& config, std::int64_t now);

    std::int64_t LastCollect = 0;
    std::int32_t LastFastRewardCount = 0;
    std::int64_t NextFastRewardReset = 0;
    std::int64_t LastRefresh = 0;
    std::vector<Reward> Rewards;
    // Seconds that weren't enough for a reward, by its line; below 0 where a reward came before its counter was due.
    std::map<std::string, std::int64_t> CarryOver;
};

}  // namespace metagame
