#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "metagame/framework/badges/badge_type.h"
#include "metagame/framework/badges/custom_flags_helper.h"
#include "metagame/framework/metagame_cache.h"

namespace metagame {

// Answers whether a dot is lit. Nothing is worked out ahead: whenever something changes that a rule may look at, this
// cache announces a change, and the dots on screen ask again.
class MetagameNotificationBadgeCache final : public MetagameCache {
public:
    explicit MetagameNotificationBadgeCache(MetagameProvider& provider);

    // The key names a hero, a piece of gear, a section and so on, as the type demands; keys that nobody knows light
    // nothing.
    NotificationBadgeState GetBadgeStatus(BadgeType type, std::string_view key = {}) const;
    // Whether the type's rule holds.
    bool GetBadgeStatusBinary(BadgeType type, std::string_view key = {}) const;

    CustomFlagsHelper& Custom() { return custom_; }
    const CustomFlagsHelper& Custom() const { return custom_; }

private:
    void Follow(engine::Event<>& event);

    CustomFlagsHelper custom_;
    std::vector<engine::Subscription> followed_;
};

}  // namespace metagame
