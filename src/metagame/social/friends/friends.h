#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "metagame/social/friends/friendship_status.h"
#include "metagame/social/online_status.h"

namespace foundation {
class SafeClock;
}
namespace google::protobuf {
template <typename Element>
class RepeatedPtrField;
}
namespace protos {
class DataFriend;
class DataFriends;
}  // namespace protos

namespace metagame {

struct PublicPlayerProfile;

// Another player as lists show them: a friend, somebody who asks or was asked, a blocked player, a search's result.
// Times are seconds since 1970.
struct Friend {
    Friend() = default;
    explicit Friend(const protos::DataFriend& message);
    Friend(const PublicPlayerProfile& profile, FriendshipStatus status);

    void SetOnlineStatus(metagame::OnlineStatus status, const foundation::SafeClock& clock);

    std::string PlayerId;
    std::string Username;
    std::int32_t ServerNumber = 0;
    std::uint64_t ClubBadgeMask = 0;
    FriendshipStatus Status = FriendshipStatus::None;
    std::int64_t LastOnline = 0;
    std::int64_t LastCollected = 0;  // when this player collected a gift from them
    std::int64_t LastSent = 0;       // when this player sent one to them
    bool PendingGift = false;        // a gift from them waits
    std::int32_t Progress = 0;       // their campaign stage
    std::int32_t Power = 0;          // of their campaign team
    metagame::OnlineStatus OnlineStatus = metagame::OnlineStatus::Offline;
};

// Shared, so that rows on screen and the cache speak of the same player.
using FriendPtr = std::shared_ptr<Friend>;
using FriendList = std::vector<FriendPtr>;

FriendList ToFriends(const google::protobuf::RepeatedPtrField<protos::DataFriend>& messages);

// Everybody whom the player stands in a relation to, and the gifts of the day. Each friend can be given one gift a day
// and can give one; whoever shows a gift as sent or collected changes the entries and counters at once.
struct Friends {
    Friends() = default;
    explicit Friends(const protos::DataFriends& message);

    bool CanReceiveFrom(const Friend& sender, std::int32_t dailyLimit) const;
    bool CanSentTo(const Friend& receiver, std::int32_t dailyLimit) const;
    bool ReceivedToday(const Friend& sender) const { return IsToday(sender.LastCollected); }
    bool SentToday(const Friend& receiver) const { return IsToday(receiver.LastSent); }

    std::int32_t SentGifts = 0;  // today, as the next
    std::int32_t ReceivedGifts = 0;
    std::int64_t NextRefresh = 0;  // when the day of gifts ends
    metagame::FriendList FriendList;

private:
    bool IsToday(std::int64_t time) const;
};

}  // namespace metagame
