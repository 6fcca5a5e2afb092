#pragma once

#include <cstdint>

#include "foundation/time/date_time.h"
#include "foundation/time/safe_clock.h"
#include "metagame/progression/quests/quest.h"

namespace metagame {

// When a mission that waits for days or for a time opens.
inline std::int64_t UnlockTime(const Quest::Mission& mission) {
    const MetagameQuestConfig::Requirement& requirement = mission.Requirement();
    const std::int64_t createdAt = mission.Quest.UnixCreatedAt;
    if (!requirement.HasRequirementDays()) return createdAt + requirement.Time;
    return foundation::SafeClock::Midnight(createdAt) + requirement.Days * foundation::SecondsPerDay;
}

}  // namespace metagame
