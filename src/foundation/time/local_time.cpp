/*
 * Converts through the C library's time zone rules, so results depend on the zone set for the
 * process.
 */
#include "foundation/time/local_time.h"

#include <ctime>

namespace foundation {

DateTime ToLocalTime(std::int64_t timestamp) {
    std::tm local{};
    localtime_r(&timestamp, &local);
    // tm counts years from 1900 and months from 0.
    return DateTime(local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min, local.tm_sec,
                    DateTimeKind::Local);
}

std::int64_t LocalMidnight(std::int64_t timestamp) {
    std::tm local{};
    localtime_r(&timestamp, &local);
    local.tm_hour = local.tm_min = local.tm_sec = 0;
    local.tm_isdst = -1;  // the clocks may have been changed since
    // A day that changes its clocks at 02:00 has another offset at noon than at 00:00; mktime
    // works out the one for midnight.
    return mktime(&local);
}

}  // namespace foundation
