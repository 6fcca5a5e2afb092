#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "protocol/data_friends.pb.h"

namespace server {

class RouteContext;

// How the logged-in player stands to others, and their gifts. Each of two players keeps an entry of the other; both are
// changed together. The player's gift day begins anew at midnight, and requests that were never answered expire.
// Clubs of the house accept every request and return every gift at once. They keep no entries, since everybody
// may be their friend.
class Friendships {
public:
    explicit Friendships(RouteContext& context);

    protos::FriendshipStatus GetStatus(const std::string& playerId) const;
    std::int32_t Count(protos::FriendshipStatus status) const;
    std::vector<std::string> GetAll(protos::FriendshipStatus status) const;

    // Both have room for one more friend.
    bool CanApprove(const std::string& playerId) const { return FindObstacle(playerId).empty(); }

    // All of these refuse what the relation doesn't allow.
    void Request(const std::string& playerId);
    void Approve(const std::string& playerId);
    void Deny(const std::string& playerId);
    void Delete(const std::string& playerId);
    void Block(const std::string& playerId);
    void Unblock(const std::string& playerId);

    bool CanSendGift(const std::string& playerId) const;
    void SendGift(const std::string& playerId);
    bool CanCollectGift(const std::string& playerId) const;
    void CollectGift(const std::string& playerId);

    // As the game is told it. Of those who have blocked the player it gets only the ids, for the chat's filter.
    protos::DataFriends Describe() const;
    protos::DataFriend Describe(const protos::DataFriend& entry) const;

private:
    // The text that tells why a request can't be approved; empty when it can.
    std::string FindObstacle(const std::string& playerId) const;
    // Null when there is none.
    const protos::DataFriend* Find(const std::string& playerId) const;
    protos::DataFriend& Open(const std::string& playerId, const std::string& otherId) const;
    void Relate(const std::string& playerId, protos::FriendshipStatus mine, protos::FriendshipStatus theirs) const;
    void Part(const std::string& playerId) const;
    protos::DataFriends& Of(const std::string& playerId) const;

    RouteContext& context_;
    protos::DataFriends& own_;
};

}  // namespace server
