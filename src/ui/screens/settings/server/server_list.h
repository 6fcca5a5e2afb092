#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

namespace ui {

inline constexpr std::int32_t RecommendedServers = -1;
inline constexpr std::int32_t ServersInRange = 10;

constexpr std::int32_t CountServerRanges(std::int32_t newest) {
    return (newest + ServersInRange - 1) / ServersInRange;
}

// Recommended are those on which the player has a club, and the newest. A range goes from its highest number down.
inline std::vector<std::int32_t> ListServers(std::int32_t filter, std::int32_t newest, std::vector<std::int32_t> own) {
    if (filter == RecommendedServers) {
        if (std::ranges::count(own, newest) == 0) own.push_back(newest);
        return own;
    }
    std::vector<std::int32_t> range;
    for (std::int32_t n = std::min((filter + 1) * ServersInRange, newest); n > filter * ServersInRange; --n)
        range.push_back(n);
    return range;
}

}  // namespace ui
