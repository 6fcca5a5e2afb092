/*
 * Turns the rules' yes-or-no answers into dot states, and passes on every change it follows as its
 * own. The constructor subscribes to the caches, the custom flags and both local stores; no answer
 * is kept, so each query builds a fresh BadgeRules over the current data.
 */
#include "metagame/framework/badges/metagame_notification_badge_cache.h"

#include "foundation/storage/local_persistence_device.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/framework/badges/badge_rules.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/social/chat/metagame_chat_cache.h"

namespace metagame {

MetagameNotificationBadgeCache::MetagameNotificationBadgeCache(MetagameProvider& provider)
    : MetagameCache(provider), custom_(provider) {
    // All that are made before this one.
    for (const auto& [name, cache] : provider.Caches()) {
        // A cache made later isn't followed here, so whatever the dots depend on must be made
        // earlier.
        if (cache) Follow(cache->CacheChanged);
    }
    Follow(custom_.Changed);
    Follow(foundation::LocalPersistenceDevice::PropertyChanged());
    Follow(provider.LocalPersistence().PropertyChanged());
}

void MetagameNotificationBadgeCache::Follow(engine::Event<>& event) {
    // The subscriptions live in followed_, which is declared after custom_ and so is destroyed
    // before the event it follows.
    followed_.push_back(event.Subscribe([this] { NotifyObservers(); }));
}

NotificationBadgeState MetagameNotificationBadgeCache::GetBadgeStatus(BadgeType type, std::string_view key) const {
    if (type == BadgeType::ForceEnabledSoft) return NotificationBadgeState::SoftNotification;
    const BadgeRules rules(Provider(), custom_);
    if (type == BadgeType::UnreadChatMessage && rules.IsOpen(type, key)) {
        const NotificationBadgeState unread = Provider().ChatCache().HasUnreadMessage();
        // The first one tells that there is a chat now.
        const bool isNew = !Provider().LocalPersistence().GetViewSeen("ChatMenuView");
        // Unread messages outrank the soft hint, which shows only while ChatMenuView is unseen.
        return isNew && unread == NotificationBadgeState::Disabled ? NotificationBadgeState::SoftNotification : unread;
    }
    return rules.Holds(type, key) ? NotificationBadgeState::ImportantNotification : NotificationBadgeState::Disabled;
}

bool MetagameNotificationBadgeCache::GetBadgeStatusBinary(BadgeType type, std::string_view key) const {
    // The soft states are decided in GetBadgeStatus alone, so the two may differ for those types.
    return BadgeRules{Provider(), custom_}.Holds(type, key);
}

}  // namespace metagame
