#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "metagame/framework/metagame_cache.h"
#include "metagame/social/friends/friends.h"

namespace metagame {

// Friends, requests, gifts and blocked players, as the server last told them; empty until it has.
class MetagameFriendsCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;

    void OnLogin(const LoginData& login) override;
    std::size_t Count() const override { return static_cast<std::size_t>(GetTotalFriends()); }
    void UpdateFriendsCache(std::shared_ptr<Friends> friends);
    bool HasList() const { return friends_ != nullptr; }

    // Screens change entries and counters as gifts are sent and collected, and call ComputePending() then.
    std::shared_ptr<Friends> GetFriends() const;
    // All entries, whatever their status.
    std::int32_t GetTotalFriends() const;
    std::int32_t CountByStatus(FriendshipStatus status) const;
    // Null when there is none.
    FriendPtr GetFriend(std::string_view playerId) const;
    // Until the next list arrives; without one there is nothing to add to.
    void AddFriendVolatile(FriendPtr added);
    // What came of asking somebody, from the list that the server answered with. The others' entries stay as the player
    // sees them, whose gifts may still be on their way.
    void UpdateFriend(std::string_view playerId, std::shared_ptr<Friends> answered);
    // What the player has done, or the server has refused. Nothing for somebody who isn't in the list.
    void OptSetStatus(std::string_view playerId, FriendshipStatus status);

    bool HasPendingApprove() const { return CountByStatus(FriendshipStatus::Pending) > 0; }
    bool HasPendingGift() const;
    bool ReceiveLimitNotReached() const;
    // Whether requests or gifts wait, by the latest that was heard: a list, a push or the log-in.
    bool HasPendingAction() const { return hasPendingAction_; }
    void ComputePending() { hasPendingAction_ = HasPendingGift() || HasPendingApprove(); }
    void UpdatePendingCache(bool hasPendingAction);

    // How far friends have come in a mode, such as "campaign". Kept for ten minutes.
    FriendList GetFriendsProgress(const std::string& progressKey) const;
    bool ShouldRefreshProgress(const std::string& progressKey) const;
    void UpdateProgressCache(const std::string& progressKey, FriendList friends);

    void OnlineStatusUpdated(std::string_view playerId, OnlineStatus status);

private:
    struct CacheProgress {
        std::int64_t LastUpdate = 0;
        FriendList Friends;
    };

    std::string playerId_;
    std::shared_ptr<Friends> friends_;
    std::map<std::string, CacheProgress> cachedFriendsProgress_;
    bool hasPendingAction_ = false;
};

}  // namespace metagame
