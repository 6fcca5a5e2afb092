#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(ApproveAllFriendship, "metagame.friendsHandler.approveAllFriendship", DefaultArgs, FriendsBatchResponse)
HC_REQUEST(ApproveFriendship, "metagame.friendsHandler.approveFriendship", FriendOperationArgs, GetFriendsResponse)
HC_REQUEST(BlockFriend, "metagame.friendsHandler.blockFriend", FriendOperationArgs, GetFriendsResponse)
HC_REQUEST(CollectGift, "metagame.friendsHandler.collectGift", FriendOperationArgs, RewardsResponse)
HC_REQUEST(DeleteFriendship, "metagame.friendsHandler.deleteFriendship", FriendOperationArgs, GetFriendsResponse)
HC_REQUEST(DenyAllFriendship, "metagame.friendsHandler.denyAllFriendship", DefaultArgs, FriendsBatchResponse)
HC_REQUEST(DenyFriendship, "metagame.friendsHandler.denyFriendship", FriendOperationArgs, GetFriendsResponse)
HC_PUSH(FriendsOnlineStatusUpdated, "metagame.friendsHandler.friendsOnlineStatusUpdated", OnlineStatusPush)
HC_REQUEST(GetFriends, "metagame.friendsHandler.getFriends", DefaultArgs, GetFriendsResponse)
HC_STATE(GetFriends)
HC_REQUEST(GetFriendsProgress, "metagame.friendsHandler.getFriendsProgress", GetFriendsProgressArgs, GetFriendsProgressResponse)
HC_PUSH(PendingFriendsAction, "metagame.friendsHandler.pendingFriendsAction", DefaultPush)
HC_REQUEST(RequestFriendship, "metagame.friendsHandler.requestFriendship", FriendOperationArgs, GetFriendsResponse)
HC_REQUEST(SearchPlayersByName, "metagame.friendsHandler.searchPlayersByName", SearchFriendsArgs, SearchFriendsResponse)
HC_REQUEST(SendAndCollectGifts, "metagame.friendsHandler.sendAndCollectGifts", DefaultArgs, RewardsResponse)
HC_REQUEST(SendGift, "metagame.friendsHandler.sendGift", FriendOperationArgs, GetFriendsResponse)
HC_REQUEST(UnblockFriend, "metagame.friendsHandler.unblockFriend", FriendOperationArgs, GetFriendsResponse)
