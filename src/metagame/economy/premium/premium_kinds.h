#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

#include "metagame/economy/seasons/season_kinds.h"

namespace metagame::PremiumKinds {

inline constexpr std::string_view AdvancementRewards = "advancement_rewards";

// These unlock a season's premium lane instead of having prizes of their own.
constexpr bool IsSeason(std::string_view kind) {
    return kind == SeasonKinds::GauntletPass || kind.starts_with(SeasonKinds::HeroExpPass);
}

// What analytics is told as the cause of the prizes.
inline std::string GetRewardOriginForKind(std::string_view kind) {
    if (kind == AdvancementRewards) return "AdvancementRewards";
    if (kind == SeasonKinds::GauntletPass) return "GauntletPass";
    throw std::invalid_argument("Unhandled Premium reward origin");
}

}  // namespace metagame::PremiumKinds
