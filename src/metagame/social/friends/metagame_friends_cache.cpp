/*
 * Keeps the latest friend list in memory and answers questions about it. A log-in sets the pending
 * flag alone; until a list is stored, lookups find nothing. A new list or friendship status
 * recomputes that flag first and notifies observers after, so they read the fresh value. Progress
 * is kept apart from the list, by key and with the time of its arrival.
 */
#include "metagame/social/friends/metagame_friends_cache.h"

#include <algorithm>
#include <utility>

#include "foundation/storage/account_store.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/social/friends/metagame_friends_config.h"
#include "protocol/authenticate_payload.pb.h"

namespace metagame {

namespace {

FriendPtr Find(const FriendList& friends, std::string_view playerId) {
    const auto found = std::ranges::find(friends, playerId, &Friend::PlayerId);
    return found == friends.end() ? nullptr : *found;
}

}  // namespace

// The exchange stores the new id and hands back the old one, so logging in again to the same
// account keeps its list and progress.
void MetagameFriendsCache::OnLogin(const LoginData& login) {
    // Another account has other friends.
    if (std::exchange(playerId_, login.Account.Id) != login.Account.Id) {
        friends_.reset();
        cachedFriendsProgress_.clear();
    }
    const protos::DataFriendsPending& pending = login.Payload.datafriendspending();
    // The list may not be here yet, so the flag is taken from the log-in's own counts; the next
    // ComputePending() replaces it.
    UpdatePendingCache(pending.pendinggifts() >= 1 || pending.pendingrequests() > 0);
}

void MetagameFriendsCache::UpdateFriendsCache(std::shared_ptr<Friends> friends) {
    friends_ = std::move(friends);
    ComputePending();
    NotifyObservers();
}

std::shared_ptr<Friends> MetagameFriendsCache::GetFriends() const {
    // The empty object made here isn't stored, so changes to it don't reach the cache.
    return friends_ ? friends_ : std::make_shared<Friends>();
}

std::int32_t MetagameFriendsCache::GetTotalFriends() const {
    return friends_ ? static_cast<std::int32_t>(friends_->FriendList.size()) : 0;
}

std::int32_t MetagameFriendsCache::CountByStatus(FriendshipStatus status) const {
    if (!friends_) return 0;
    return static_cast<std::int32_t>(std::ranges::count(friends_->FriendList, status, &Friend::Status));
}

FriendPtr MetagameFriendsCache::GetFriend(std::string_view playerId) const {
    return friends_ ? Find(friends_->FriendList, playerId) : nullptr;
}

void MetagameFriendsCache::AddFriendVolatile(FriendPtr added) {
    if (!friends_) return;
    friends_->FriendList.push_back(std::move(added));
    NotifyObservers();
}

void MetagameFriendsCache::UpdateFriend(std::string_view playerId, std::shared_ptr<Friends> answered) {
    // Without a list there are no entries to preserve, so the whole answer becomes the list.
    if (!friends_) return UpdateFriendsCache(std::move(answered));
    const FriendPtr entry = Find(answered->FriendList, playerId);
    if (!entry) return;
    // Copying into the known object, rather than swapping the pointer, lets rows that already hold
    // it show the new state. The answer's counters and its other entries are dropped.
    if (const FriendPtr known = GetFriend(playerId)) {
        *known = *entry;
    } else {
        friends_->FriendList.push_back(entry);
    }
    ComputePending();
    NotifyObservers();
}

void MetagameFriendsCache::OptSetStatus(std::string_view playerId, FriendshipStatus status) {
    const FriendPtr known = GetFriend(playerId);
    if (!known) return;
    known->Status = status;
    ComputePending();
    NotifyObservers();
}

bool MetagameFriendsCache::HasPendingGift() const {
    if (!friends_) return false;
    const std::int32_t limit = Provider().ConfigCache().FriendsConfig().ReceiveGiftsDailyLimit;
    // One sender is enough. At the limit CanReceiveFrom() refuses each of them, so waiting gifts
    // no longer count as pending.
    return std::ranges::any_of(friends_->FriendList,
                               [&](const FriendPtr& sender) { return friends_->CanReceiveFrom(*sender, limit); });
}

bool MetagameFriendsCache::ReceiveLimitNotReached() const {
    // Before a list arrives no gift is known to have been received, so the limit counts as open.
    return !friends_ || friends_->ReceivedGifts < Provider().ConfigCache().FriendsConfig().ReceiveGiftsDailyLimit;
}

void MetagameFriendsCache::UpdatePendingCache(bool hasPendingAction) {
    hasPendingAction_ = hasPendingAction;
    NotifyObservers();
}

FriendList MetagameFriendsCache::GetFriendsProgress(const std::string& progressKey) const {
    const auto cached = cachedFriendsProgress_.find(progressKey);
    if (cached == cachedFriendsProgress_.end()) return {};
    // Copies the pointers, not the friends. The filter below leaves the cached progress whole, so
    // a friend who is approved again shows up without a new request.
    FriendList friends = cached->second.Friends;
    // Some may have left since.
    if (friends_) {
        std::erase_if(friends, [this](const FriendPtr& each) {
            const FriendPtr known = GetFriend(each->PlayerId);
            return !known || known->Status != FriendshipStatus::Approved;
        });
    }
    return friends;
}

bool MetagameFriendsCache::ShouldRefreshProgress(const std::string& progressKey) const {
    constexpr std::int64_t longest = 600;  // seconds
    const auto cached = cachedFriendsProgress_.find(progressKey);
    // An answer 600 seconds old still serves, one of 601 is asked for anew, and so is a key that
    // was never stored.
    return cached == cachedFriendsProgress_.end() || Provider().SafeClock().Now() - cached->second.LastUpdate > longest;
}

void MetagameFriendsCache::UpdateProgressCache(const std::string& progressKey, FriendList friends) {
    cachedFriendsProgress_[progressKey] = {Provider().SafeClock().Now(), std::move(friends)};
    NotifyObservers();
}

void MetagameFriendsCache::OnlineStatusUpdated(std::string_view playerId, OnlineStatus status) {
    if (friends_) {
        for (const FriendPtr& each : friends_->FriendList) {
            // This stamps LastOnline with the present too, whichever status arrives.
            if (each->PlayerId == playerId) each->SetOnlineStatus(status, Provider().SafeClock());
        }
    }
    NotifyObservers();
}

}  // namespace metagame
