#pragma once

#include <array>
#include <cstdint>

#include "metagame/framework/metagame_cache.h"
#include "metagame/progression/timer/idle_rewards.h"

namespace metagame {

// The rewards that gather while the player is away.
class MetagameTimerCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;

    void OnLogin(const LoginData& login) override;
    std::size_t Count() const override { return state_.Rewards.size(); }
    void UpdateCache(const protos::DataTimer& timer);

    const IdleRewards& State() const { return state_; }
    std::int64_t LastCollect() const { return state_.LastCollect; }
    std::int64_t NextFastRewardReset() const { return state_.NextFastRewardReset; }
    std::int64_t LastRefresh() const { return state_.LastRefresh; }
    const std::vector<Reward>& Rewards() const { return state_.Rewards; }
    const std::map<std::string, std::int64_t>& CarryOver() const { return state_.CarryOver; }

    // Fast rewards of today, and when the count begins anew.
    std::int32_t FastRewardUses() const;
    std::int32_t FastRewardUsesLeft() const;
    std::int64_t NextReset() const;
    std::int32_t GetResetTimer() const;

    // Seconds for which rewards have gathered, and for which they can.
    std::int32_t GetRewardsTime() const;
    std::int64_t GetMaxRewardsTime() const;
    // The one as a part of the other, 0 to 1.
    float GetRewardsShare() const;
    // The seconds, counted from whole rewards on: how far the next one of a kind is. Of soft currency, hero experience,
    // experience and dust.
    std::int32_t GetRewardsTimeWithCarryOver(std::int64_t cooldown) const;
    std::array<std::int32_t, 4> GetRewardsTimeWithCarryOver() const;
    bool ShowNewIdleRewards() const;

    void OptUseFastReward();
    // Turns the time that has passed into rewards. True when the server has to confirm them. Those who watch the cache
    // aren't told.
    bool OptRefreshTimer(std::int64_t now);

private:
    IdleRewards state_;
};

}  // namespace metagame
