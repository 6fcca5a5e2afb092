#pragma once

#include <algorithm>
#include <cstdint>
#include <utility>

namespace server {

// A moment as it was kept, or the latest that it can be. A clock that once ran ahead has left some that have yet to
// come; whatever waits for them would stand still until then.
inline std::int64_t NoLaterThan(std::int64_t latest, std::int64_t moment) {
    return std::min(latest, moment);
}

// The same for a stretch of time that has begun, with its whole length.
inline std::pair<std::int64_t, std::int64_t> BegunBy(std::int64_t now, std::int64_t start, std::int64_t end) {
    const std::int64_t ahead = std::max<std::int64_t>(0, start - now);
    return {start - ahead, end - ahead};
}

}  // namespace server
