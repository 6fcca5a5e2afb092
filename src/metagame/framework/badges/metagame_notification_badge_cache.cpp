#include "metagame/framework/badges/metagame_notification_badge_cache.h"

#include "foundation/storage/local_persistence_device.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/monthly_cards/metagame_monthly_card_cache.h"
#include "metagame/economy/premium/metagame_purchase_gift_cache.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/framework/badges/badge_rules.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "metagame/progression/bounties/metagame_bounty_cache.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/timer/metagame_timer_cache.h"
#include "metagame/social/chat/metagame_chat_cache.h"
#include "metagame/social/friends/metagame_friends_cache.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"

namespace metagame {

MetagameNotificationBadgeCache::MetagameNotificationBadgeCache(MetagameProvider& provider)
    : MetagameCache(provider), custom_(provider) {
    for (MetagameCache* cache : std::initializer_list<MetagameCache*>{
             &provider.TimerCache(), &provider.QuestCache(), &provider.CurrenciesCache(), &provider.GauntletCache(),
             &provider.HeroCache(), &provider.PortraitCache(), &provider.GearCache(), &provider.PurchaseGiftCache(),
             &provider.StoreCache(), &provider.ChatCache(), &provider.SeasonsCache(), &provider.FriendsCache(),
             &provider.MonthlyCardCache(), &provider.BountyCache(), &provider.MailboxCache(), &provider.GuildCache(),
             &provider.FeatureFlagCache()}) {
        Follow(cache->CacheChanged);
    }
    Follow(custom_.Changed);
    Follow(foundation::LocalPersistenceDevice::PropertyChanged());
    Follow(provider.LocalPersistence().PropertyChanged());
}

void MetagameNotificationBadgeCache::Follow(engine::Event<>& event) {
    followed_.push_back(event.Subscribe([this] { NotifyObservers(); }));
}

NotificationBadgeState MetagameNotificationBadgeCache::GetBadgeStatus(BadgeType type, std::string_view key) const {
    if (type == BadgeType::ForceEnabledSoft) return NotificationBadgeState::SoftNotification;
    const BadgeRules rules(Provider(), custom_);
    if (type == BadgeType::UnreadChatMessage && rules.IsOpen(type, key)) {
        return Provider().ChatCache().HasUnreadMessage();
    }
    return rules.Holds(type, key) ? NotificationBadgeState::ImportantNotification : NotificationBadgeState::Disabled;
}

bool MetagameNotificationBadgeCache::GetBadgeStatusBinary(BadgeType type, std::string_view key) const {
    return BadgeRules{Provider(), custom_}.Holds(type, key);
}

}  // namespace metagame
