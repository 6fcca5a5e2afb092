/*
 * Answers the client's requests about friends and tells the other players concerned by pushes. The
 * rules of friendships and gifts are left to Friendships; the handlers add pushes, rewards and a
 * quest step. Operations on one player go through Operate, which answers with the whole list,
 * while the batch handlers walk over the ids and send their pushes themselves. At login, lost
 * accounts are removed before waiting requests and gifts are counted.
 */
#include "protocol/routes/friends.h"

#include <algorithm>

#include "metagame/social/friends/metagame_friends_config.h"
#include "protocol/friend_operation.pb.h"
#include "protocol/get_friends.pb.h"
#include "protocol/get_friends_progress.pb.h"
#include "protocol/online_status.pb.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/friends/friendships.h"
#include "server/handlers/house/house_clubs.h"
#include "server/handlers/player/progress.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/moments.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using protos::FriendshipStatus;

namespace {

// What a player has to look at: the first two wait for an answer.
enum PendingAction { GiftToCollect = 1, FriendRequest = 2, ListChanged = 3 };

// The enumerator's number itself is sent, so the values of PendingAction are part of what clients
// receive.
void Tell(RouteContext& context, const std::string& playerId, PendingAction action) {
    protos::DefaultPush push;
    push.set_value(action);
    context.Push<routes::PendingFriendsAction>(playerId, push);
}

void TellOnlineStatus(RouteContext& context, protos::OnlineStatus status) {
    protos::OnlineStatusPush push;
    push.set_playerid(context.PlayerId());
    push.set_status(status);
    for (const std::string& id : Friendships(context).GetAll(FriendshipStatus::approved)) {
        context.Push<routes::FriendsOnlineStatusUpdated>(id, push);
    }
}

// Serves an operation on one other player; the answer is the list as it is then.
template <class Operation>
auto Operate(Operation operation) {
    // The operation is captured by copy, because the handler outlives this call.
    return [operation](RouteContext& context, const protos::FriendOperationArgs& args) {
        Friendships friendships(context);
        const FriendshipStatus before = friendships.GetStatus(args.publicid());
        operation(context, friendships, args.publicid());
        // Approving moves the status from pending to approved and is told; a gift between friends,
        // or the denial of a request that has gone, leaves the status alone and causes no such
        // push.
        if (friendships.GetStatus(args.publicid()) != before) Tell(context, args.publicid(), ListChanged);
        protos::GetFriendsResponse answer;
        *answer.mutable_datafriends() = friendships.Describe();
        return answer;
    };
}

protos::RewardsResponse GiveGifts(RouteContext& context, std::size_t count) {
    const auto& gift = Config<metagame::MetagameFriendsConfig>(context).CollectReward;
    protos::RewardsResponse answer;
    *answer.mutable_rewards() = GrantRewards(context, std::vector(count, gift));
    return answer;
}

void SendGift(RouteContext& context, Friendships& friendships, const std::string& playerId) {
    friendships.SendGift(playerId);
    Tell(context, playerId, GiftToCollect);
    // A club's gift in return waits in the player's own entry, so here the sender is told as well,
    // provided that it can be collected now.
    if (IsHouseClub(playerId) && friendships.CanCollectGift(playerId)) Tell(context, context.PlayerId(), GiftToCollect);
    NotifyQuestStep(context, "send_friend_gift_n_times");
}

}  // namespace

const AtLogin countPending([](RouteContext& context) {
    auto& entries = *context.Own<protos::DataFriends>().mutable_friends();
    // An earlier version of the server may have deleted accounts that were played with.
    const auto isLost = [&](const protos::DataFriend& entry) { return !context.HasAccount(entry.playerid()); };
    // Entries go before anything is counted, so that a lost account doesn't show up as a waiting
    // request or gift.
    entries.erase(std::remove_if(entries.begin(), entries.end(), isLost), entries.end());
    for (protos::DataFriend& entry : entries) {
        entry.set_lastcollected(NoLaterThan(context.Now(), entry.lastcollected()));
        entry.set_lastsent(NoLaterThan(context.Now(), entry.lastsent()));
    }
    // The constructor renews the gift day and drops expired requests, so both counts below leave
    // out what is already over.
    const Friendships friendships(context);
    protos::DataFriendsPending& pending = *context.State().mutable_datafriendspending();
    pending.set_pendingrequests(friendships.Count(FriendshipStatus::pending));
    const auto friends = friendships.GetAll(FriendshipStatus::approved);
    pending.set_pendinggifts(static_cast<std::int32_t>(
        std::ranges::count_if(friends, [&](const std::string& id) { return friendships.CanCollectGift(id); })));
});

const AtLogin greetFriends([](RouteContext& context) { TellOnlineStatus(context, protos::OnlineStatus::online); });
const AtLogout leaveFriends([](RouteContext& context) { TellOnlineStatus(context, protos::OnlineStatus::offline); });

const Serve<routes::GetFriends> getFriends([](RouteContext& context, const protos::DefaultArgs&) {
    protos::GetFriendsResponse answer;
    *answer.mutable_datafriends() = Friendships(context).Describe();
    return answer;
});

// Only the campaign has a progress that is shown.
const Serve<routes::GetFriendsProgress> getFriendsProgress([](RouteContext& context,
                                                              const protos::GetFriendsProgressArgs& args) {
    Require(args.progresskey() == "campaign", "A progress that nobody makes");
    protos::GetFriendsProgressResponse answer;
    const protos::DataFriends friends = Friendships(context).Describe();
    for (const protos::DataFriend& each : friends.friends()) {
        // Describe has filled in the campaign stage as the progress; players who are merely
        // requested, pending or blocked are left out.
        if (each.status() == FriendshipStatus::approved) *answer.add_friends() = each;
    }
    return answer;
});

const Serve<routes::RequestFriendship> requestFriendship(Operate([](RouteContext& context, Friendships& friendships,
                                                                    const std::string& playerId) {
    Require(IsFeatureOpen(context, metagame::FeatureFlag::Friends), "Friends aren't open to this player");
    friendships.Request(playerId);
    // The status is requested only while the other one must still answer. If they had asked first,
    // or are a club, it is approved already and the ListChanged from Operate is enough. Asking
    // again while a request is open sends this push again.
    if (friendships.GetStatus(playerId) == FriendshipStatus::requested) Tell(context, playerId, FriendRequest);
}));
const Serve<routes::ApproveFriendship> approveFriendship(Operate(
    [](RouteContext&, Friendships& friendships, const std::string& playerId) { friendships.Approve(playerId); }));
// A request that is gone by now is no error: nothing changes and the client gets the current list.
const Serve<routes::DenyFriendship> denyFriendship(
    Operate([](RouteContext&, Friendships& friendships, const std::string& playerId) { friendships.Deny(playerId); }));
// This also withdraws the player's own open request, since Delete parts the two in that state too.
const Serve<routes::DeleteFriendship> deleteFriendship(Operate(
    [](RouteContext&, Friendships& friendships, const std::string& playerId) { friendships.Delete(playerId); }));
const Serve<routes::BlockFriend> blockFriend(Operate([](RouteContext&, Friendships& friendships,
                                                        const std::string& playerId) { friendships.Block(playerId); }));
const Serve<routes::UnblockFriend> unblockFriend(Operate(
    [](RouteContext&, Friendships& friendships, const std::string& playerId) { friendships.Unblock(playerId); }));
const Serve<routes::SendGift> sendGift(Operate(SendGift));

// As many as there is room for, the oldest requests first.
const Serve<routes::ApproveAllFriendship> approveAllFriendship([](RouteContext& context, const protos::DefaultArgs&) {
    Friendships friendships(context);
    protos::FriendsBatchResponse answer;
    // GetAll returns a copy of the ids, which lets the entries change during the loop. Those
    // without room are skipped rather than failing the batch: with a limit of 50, 48 friends and
    // five requests from players who have room, two are approved and three stay pending.
    for (const std::string& id : friendships.GetAll(FriendshipStatus::pending)) {
        if (!friendships.CanApprove(id)) continue;
        friendships.Approve(id);
        Tell(context, id, ListChanged);
        answer.add_friendsids(id);
    }
    return answer;
});

const Serve<routes::DenyAllFriendship> denyAllFriendship([](RouteContext& context, const protos::DefaultArgs&) {
    Friendships friendships(context);
    protos::FriendsBatchResponse answer;
    // Deny erases entries, so this loop too has to walk over copied ids.
    for (const std::string& id : friendships.GetAll(FriendshipStatus::pending)) {
        friendships.Deny(id);
        Tell(context, id, ListChanged);
        answer.add_friendsids(id);
    }
    return answer;
});

const Serve<routes::CollectGift> collectGift([](RouteContext& context, const protos::FriendOperationArgs& args) {
    // Refuses when nothing can be collected, so no reward is given without a gift.
    Friendships(context).CollectGift(args.publicid());
    return GiveGifts(context, 1);
});

const Serve<routes::SendAndCollectGifts> sendAndCollectGifts([](RouteContext& context, const protos::DefaultArgs&) {
    Friendships friendships(context);
    std::size_t collected = 0;
    for (const std::string& id : friendships.GetAll(FriendshipStatus::approved)) {
        // Collecting comes before sending, so a gift that a club returns during this pass stays
        // for a later request. The limits are tested anew for each friend, as the counters rise
        // with the gifts; reaching one limit doesn't stop the other direction.
        if (friendships.CanCollectGift(id)) {
            friendships.CollectGift(id);
            ++collected;
        }
        if (friendships.CanSendGift(id)) SendGift(context, friendships, id);
    }
    return GiveGifts(context, collected);
});

}  // namespace server
