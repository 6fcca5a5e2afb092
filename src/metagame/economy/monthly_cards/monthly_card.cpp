/*
 * Keeps count of the days a card has left and of those whose rewards are due. Extend adds days,
 * and CollectDailyRewards uses them up, both moving a marker that lies on a midnight.
 */
#include "metagame/economy/monthly_cards/monthly_card.h"

#include <algorithm>
#include <cmath>

#include "engine/core/numbers.h"
#include "foundation/time/safe_clock.h"
#include "protocol/data_monthly_card.pb.h"

namespace metagame {

MonthlyCard::MonthlyCard(const protos::DataMonthlyCard& message, const MetagameStoreConfig& config)
    : MonthlyCardKey(message.monthlycardkey()),
      RemainingDays(message.remainingdays()),
      UnixLastCollectedDay(message.unixlastcollectedday()) {
    if (const auto* own = config.GetMonthlyCardConfig(MonthlyCardKey)) Config = *own;
}

void MonthlyCard::SaveTo(protos::DataMonthlyCard& message) const {
    message.set_remainingdays(RemainingDays);
    message.set_unixlastcollectedday(UnixLastCollectedDay);
}

void MonthlyCard::Extend(std::int64_t now) {
    // Yesterday's midnight makes one day due at once. A card still running keeps its marker, or
    // its missed days would be lost.
    if (RemainingDays == 0) UnixLastCollectedDay = foundation::SafeClock::Midnight(now) - foundation::SecondsPerDay;
    RemainingDays += Days();
}

bool MonthlyCard::HasDailyRewardToCollect(std::int64_t now) const {
    return RemainingDays >= 1 && now - UnixLastCollectedDay >= foundation::SecondsPerDay;
}

std::vector<Reward> MonthlyCard::CollectDailyRewards(std::int64_t now) {
    const float seconds = static_cast<float>(now - UnixLastCollectedDay);
    // Three days and ten hours since the marker count as 3 days, but with only 2 remaining, 2 are
    // paid.
    const std::int32_t days = std::min(engine::ToInt32(std::floor(seconds / foundation::SecondsPerDay)), RemainingDays);
    if (days < 1) return {};
    std::vector<Reward> rewards;
    for (const Reward& reward : DailyRewards()) rewards.push_back(reward.Multiply(days));
    RemainingDays -= days;
    // Midnight rather than now, so the next reward is due when the day changes.
    UnixLastCollectedDay = foundation::SafeClock::Midnight(now);
    return rewards;
}

}  // namespace metagame
