#pragma once

#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/ui/widget.h"
#include "metagame/framework/badges/badge_type.h"

namespace metagame {
class MetagameNotificationBadgeCache;
}

namespace ui {

// Stands above all screens of a player, so that the dots on them know whose they are.
class BadgeSource final : public engine::Component {
public:
    // For all that is below the node; null takes it back. Without a source no dot is lit.
    static void Set(engine::Node& root, metagame::MetagameNotificationBadgeCache* badges);
    static metagame::MetagameNotificationBadgeCache* Find(const engine::Node& node);

private:
    metagame::MetagameNotificationBadgeCache* badges_ = nullptr;
};

// The red dot: something waits behind a button. While it is on screen it follows its player's badge cache.
class BadgeDot : public engine::Widget {
public:
    struct BadgePair {
        metagame::BadgeType BadgeType = metagame::BadgeType::None;
        std::string BadgeKey;
    };

    engine::Ref<engine::Node> badge, badgeSoft;

    // What was last shown.
    metagame::NotificationBadgeState BadgeState() const { return state_; }
    bool IsLit() const { return state_ != metagame::NotificationBadgeState::Disabled; }
    // The loudest answer of all that it watches.
    void UpdateBadge();

    void OnEnabled() override;
    void OnDisabled() override { observer_ = {}; }

protected:
    // After a change of the pairs. With nothing to watch the element hides.
    void Watch();

    std::vector<BadgePair> badgePairs_;

private:
    metagame::NotificationBadgeState state_ = metagame::NotificationBadgeState::Disabled;
    engine::Subscription observer_;
};

// A dot for one thing. <NotificationBadge type="Mailbox" anchor="top-right"/>
class NotificationBadge final : public BadgeDot {
public:
    void SetNotificationBadgeType(metagame::BadgeType type, std::string key = {});

    // For view files.
    void SetType(metagame::BadgeType type);
    void SetBadgeKey(std::string key);

private:
    BadgePair pair_;
};

// One dot for several things. <NotificationBadgeBatch types="Mailbox, Bag"/>
class NotificationBadgeBatch final : public BadgeDot {
public:
    void AddNotificationBadgeType(metagame::BadgeType type, std::string key = {});
    void AddNotificationBadgeTypes(const std::vector<BadgePair>& added);
    void SetNotificationBadgeTypes(std::vector<BadgePair> pairs);
    void ClearNotificationBadgeTypes() { SetNotificationBadgeTypes({}); }

    // For view files.
    void SetTypes(const std::vector<metagame::BadgeType>& types);
};

}  // namespace ui
