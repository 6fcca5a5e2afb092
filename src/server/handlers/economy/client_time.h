#pragma once

#include <algorithm>
#include <cstdint>

#include "server/route.h"

namespace server {

// The moment at which the client worked out what it shows. Its clock follows the server's, but the request may have
// waited long for a connection: it may lie far back. A clock that runs a little ahead brings nothing forward.
inline std::int64_t CheckClientTime(const RouteContext& context, std::int64_t clientNow) {
    constexpr std::int64_t Tolerance = 60;
    Require(clientNow <= context.Now() + Tolerance, "A time that hasn't come yet");
    // Reckoning with the lowest numbers would overflow, and make them the far future.
    Require(clientNow >= 0, "A time that never was");
    return std::min(clientNow, context.Now());
}

// What was collected in time may be heard of late, over a bad line.
inline constexpr std::int64_t Grace = 3600;

// When the player collected something; now for a client that doesn't say so, or comes too late.
inline std::int64_t GetCollectTime(const RouteContext& context, std::int64_t clientNow) {
    const std::int64_t collectedAt = CheckClientTime(context, clientNow);
    return collectedAt < context.Now() - Grace ? context.Now() : collectedAt;
}

}  // namespace server
