/*
 * Holds the player's idle reward state and answers questions about it for the present moment, with
 * limits taken from the configuration and the VIP experience. Login and server answers replace the
 * state as a whole through UpdateCache, while the Opt methods change it ahead of the server. The
 * calculations themselves are left to IdleRewards and the timer configuration; this code supplies
 * the clock, the rules and the notifications.
 */
#include "metagame/progression/timer/metagame_timer_cache.h"

#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/framework/player/metagame_server_cache.h"
#include "metagame/progression/timer/metagame_timer_config.h"
#include "protocol/authenticate_payload.pb.h"

namespace metagame {

void MetagameTimerCache::OnLogin(const LoginData& login) {
    UpdateCache(login.Payload.datatimer());
}

void MetagameTimerCache::UpdateCache(const protos::DataTimer& timer) {
    // Whatever the Opt methods had worked out is gone after this, Rewards and CarryOver included.
    state_ = IdleRewards(timer);
    NotifyObservers();
}

std::int32_t MetagameTimerCache::FastRewardUses() const {
    return state_.GetFastRewardUses(Provider().SafeClock().Now());
}

std::int32_t MetagameTimerCache::FastRewardUsesLeft() const {
    return Provider().ConfigCache().TimerConfig().FastRewards.UsesWithVIP(Provider()) - FastRewardUses();
}

std::int64_t MetagameTimerCache::NextReset() const {
    return Provider().ConfigCache().TimerConfig().FastRewards.NextReset(Provider().SafeClock().Now());
}

std::int32_t MetagameTimerCache::GetResetTimer() const {
    return static_cast<std::int32_t>(NextReset() - Provider().SafeClock().Now());
}

std::int32_t MetagameTimerCache::GetRewardsTime() const {
    // Stops at the limit, while the time since LastCollect itself runs on.
    return static_cast<std::int32_t>(std::min(Provider().SafeClock().Now() - LastCollect(), GetMaxRewardsTime()));
}

std::int64_t MetagameTimerCache::GetMaxRewardsTime() const {
    return Provider().ConfigCache().TimerConfig().MaxRewardsWithVIP(Provider());
}

float MetagameTimerCache::GetRewardsShare() const {
    // At least 1, so that a limit of 0 doesn't divide by zero.
    const auto most = static_cast<float>(std::max<std::int64_t>(GetMaxRewardsTime(), 1));
    return std::clamp(static_cast<float>(GetRewardsTime()) / most, 0.0f, 1.0f);
}

std::int32_t MetagameTimerCache::GetRewardsTimeWithCarryOver(std::int64_t cooldown) const {
    // Rounds the start down to a multiple of the cooldown: with LastCollect 1000 and 60 it is 960,
    // so at 1100 this gives 140, two whole rewards and 20 seconds towards the third.
    // FollowCounters aligns CarryOver to the same start.
    const std::int64_t begin = cooldown > 0 ? LastCollect() / cooldown * cooldown : LastCollect();
    return static_cast<std::int32_t>(std::min(Provider().SafeClock().Now() - begin, GetMaxRewardsTime()));
}

std::array<std::int32_t, 4> MetagameTimerCache::GetRewardsTimeWithCarryOver() const {
    std::array<std::int32_t, 4> times{};
    // The array has room for four, and transform doesn't check: GetRewardCooldowns must not give
    // more.
    std::ranges::transform(
        Provider().ConfigCache().StagesConfig().GetRewardCooldowns(Provider().PlayerCache().CampaignStageId()),
        times.begin(), [this](std::int64_t cooldown) { return GetRewardsTimeWithCarryOver(cooldown); });
    return times;
}

bool MetagameTimerCache::ShowNewIdleRewards() const {
    return Provider().ConfigCache().TimerConfig().GetABTestGroup(Provider().PlayerCache().MainPlayerId()) != 0;
}

void MetagameTimerCache::OptUseFastReward() {
    state_.UseFastReward(Provider().ConfigCache().TimerConfig(), Provider().SafeClock().Now());
    NotifyObservers();
}

bool MetagameTimerCache::OptRefreshTimer(std::int64_t now) {
    const MetagameConfigCache& configs = Provider().ConfigCache();
    // The rules hold references into the configuration, so they are built for this one call and
    // not kept.
    return state_.Refresh({.Timer = configs.TimerConfig(),
                           .Stage = configs.StagesConfig().GetCampaignStage(Provider().PlayerCache().CampaignStageId()),
                           .Gears = configs.GearConfig(),
                           .VIP = configs.VIPConfig(),
                           .VIPExp = Provider().PlayerCache().VIPExp()},
                          now);
}

}  // namespace metagame
