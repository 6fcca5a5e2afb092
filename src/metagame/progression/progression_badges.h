#pragma once

#include <cstdint>
#include <string_view>

#include "metagame/framework/badges/badge_type.h"

namespace metagame {

class CustomFlagsHelper;
class MetagameProvider;

// When quests, events, bounties and modes call for attention. Whether they are open is asked before.
class ProgressionBadges {
public:
    ProgressionBadges(const MetagameProvider& provider, const CustomFlagsHelper& custom)
        : provider_(provider), custom_(custom) {}

    bool HasFastRewardsDot() const;
    // Something can be collected.
    bool HasPendingQuestsDot(std::string_view questId) const;
    bool HasPendingBootcampDayDot(std::int32_t day) const;
    bool HasSharedGameWithFriend() const;

    bool HasGameEventNotification(std::string_view eventKey, EventNotificationFrequency frequency) const;
    bool HasGameEventQuestPendingDot(std::string_view eventKey) const;
    bool HasDoubleGauntletRewardsDot(std::string_view eventKey) const;

    bool HasNewGauntlet() const;
    bool HasSponsorQuestToCollect() const;
    bool HasForestRunStarChestNotification() const;
    bool HasForestRunCompeteMenuButtonNotification() const;

private:
    const MetagameProvider& provider_;
    const CustomFlagsHelper& custom_;
};

}  // namespace metagame
