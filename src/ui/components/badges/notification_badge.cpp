/*
 * Lights a dot by what a badge cache answers for a set of type and key pairs. BadgeSource hangs
 * the cache on a node, and a BadgeDot below finds it through its parents. The subclasses edit
 * badgePairs_ and then call Watch, which hides a dot without pairs and asks the cache anew.
 * Between such changes the subscription made in OnEnabled calls UpdateBadge.
 */
#include "ui/components/badges/notification_badge.h"

#include "engine/views/element.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"

namespace ui {

using namespace engine;

using metagame::BadgeType;
using metagame::MetagameNotificationBadgeCache;
using metagame::NotificationBadgeState;

// Reuses the node's source, so a second call replaces the cache. The pointer is not owned and must
// stay valid while it is set. Dots subscribe only in OnEnabled, so set it before they are enabled.
void BadgeSource::Set(Node& root, MetagameNotificationBadgeCache* badges) {
    auto* source = root.Get<BadgeSource>();
    if (!source) source = &root.Add<BadgeSource>();
    source->badges_ = badges;
}

MetagameNotificationBadgeCache* BadgeSource::Find(const Node& node) {
    const auto* source = node.GetInParents<BadgeSource>();
    // A source with a null cache ends the search; none further up is asked.
    return source ? source->badges_ : nullptr;
}

void BadgeDot::UpdateBadge() {
    state_ = NotificationBadgeState::Disabled;
    const MetagameNotificationBadgeCache* cache = BadgeSource::Find(Owner());
    for (const BadgePair& pair : badgePairs_) {
        const auto answer =
            cache ? cache->GetBadgeStatus(pair.BadgeType, pair.BadgeKey) : NotificationBadgeState::Disabled;
        if (answer != NotificationBadgeState::Disabled) state_ = answer;
        // Without this stop a later soft answer would overwrite the important one.
        if (answer == NotificationBadgeState::ImportantNotification) break;
    }
    if (badge) badge->SetActive(state_ == NotificationBadgeState::ImportantNotification);
    if (badgeSoft) badgeSoft->SetActive(state_ == NotificationBadgeState::SoftNotification);
}

void BadgeDot::OnEnabled() {
    auto* cache = BadgeSource::Find(Owner());
    // The callback captures this dot, and OnDisabled drops it by clearing observer_.
    if (cache && !badgePairs_.empty()) observer_ = cache->AddCacheObserverCallback([this] { UpdateBadge(); });
    Watch();
}

void BadgeDot::Watch() {
    SetVisible(!badgePairs_.empty());
    UpdateBadge();
}

void NotificationBadge::SetNotificationBadgeType(BadgeType type, std::string key) {
    // pair_ keeps the key even while the type is None and nothing is watched, so SetType and
    // SetBadgeKey may come in either order.
    pair_ = {type, std::move(key)};
    badgePairs_.assign(type == BadgeType::None ? 0 : 1, pair_);
    Watch();
}

void NotificationBadge::SetType(BadgeType type) {
    SetNotificationBadgeType(type, pair_.BadgeKey);
}

void NotificationBadge::SetBadgeKey(std::string key) {
    SetNotificationBadgeType(pair_.BadgeType, std::move(key));
}

void NotificationBadgeBatch::AddNotificationBadgeType(BadgeType type, std::string key) {
    AddNotificationBadgeTypes({{type, std::move(key)}});
}

void NotificationBadgeBatch::AddNotificationBadgeTypes(const std::vector<BadgePair>& added) {
    // Pairs already there stay, and duplicates are not filtered out.
    badgePairs_.insert(badgePairs_.end(), added.begin(), added.end());
    Watch();
}

void NotificationBadgeBatch::SetNotificationBadgeTypes(std::vector<BadgePair> pairs) {
    badgePairs_ = std::move(pairs);
    Watch();
}

void NotificationBadgeBatch::SetTypes(const std::vector<BadgeType>& types) {
    // Adds to the pairs already there, each new one without a key.
    for (const BadgeType type : types) AddNotificationBadgeType(type);
}

ELEMENT(BadgeDot, Widget, badge, badgeSoft)
ELEMENT(NotificationBadge, BadgeDot, SetType, SetBadgeKey)
ELEMENT(NotificationBadgeBatch, BadgeDot, SetTypes)

}  // namespace ui
