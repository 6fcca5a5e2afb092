#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <string_view>

namespace ui {

// One figure for each idle reward, in the order of the stages' configuration.
using IdleRates = std::array<std::int32_t, 4>;
using IdleCooldowns = std::array<std::int64_t, 4>;
using IdleTimes = std::array<std::int32_t, 4>;

// A counter of one idle reward.
struct IdleRewardSlot {
    std::string_view Type;
    std::size_t Index;  // among the figures above
    std::string_view RateText;
    std::string_view VipPerk;  // empty: the VIP level adds nothing
    bool FliesInPopup;
};

// In the order in which they are shown. The campaign tab has the first three.
inline constexpr IdleRewardSlot IdleRewardSlots[] = {
    {"soft", 0, "timer_rewards_rate", "vip_oxi_gold", true},
    {"hero-exp", 1, "timer_rewards_rate", "vip_oxi_hero_exp", true},
    {"currency_dust", 3, "timer_rewards_rate_day", "", false},
    {"exp", 2, "timer_rewards_rate", "", false},
};

}  // namespace ui
