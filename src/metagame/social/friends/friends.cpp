/*
 * Turns server messages and public profiles into friend entries, and decides from the times kept
 * in them whether a gift may still pass today. The gift checks rest on one test, IsToday(), which
 * measures back from NextRefresh and never asks a clock. The daily limits come from the caller, so
 * nothing here reads the configuration.
 */
#include "metagame/social/friends/friends.h"

#include "foundation/time/safe_clock.h"
#include "metagame/framework/player/player_name.h"
#include "metagame/framework/player/public_player_profile.h"
#include "protocol/data_friends.pb.h"

namespace metagame {

Friend::Friend(const protos::DataFriend& message)
    : PlayerId(message.playerid()),
      Username(NameOrDefault(message.username())),
      ServerNumber(message.servernumber()),
      ClubBadgeMask(message.clubbadgemask()),
      Status(static_cast<FriendshipStatus>(message.status())),
      LastOnline(message.lastonline()),
      LastCollected(message.lastcollected()),
      LastSent(message.lastsent()),
      PendingGift(message.pendinggift()),
      Progress(message.progress()),
      Power(message.power()),
      OnlineStatus(static_cast<metagame::OnlineStatus>(message.onlinestatus())) {}

// Fields not taken from the profile keep their defaults: no pending gift, times of 0 and Offline.
Friend::Friend(const PublicPlayerProfile& profile, FriendshipStatus status)
    : PlayerId(profile.PublicId),
      Username(profile.Username),
      ServerNumber(profile.ServerNumber),
      ClubBadgeMask(profile.ClubBadgeMask),
      Status(status),
      Progress(profile.CampaignStageId),
      Power(profile.GetPower(GetDeckKey(battle::MatchType::Campaign))) {}

void Friend::SetOnlineStatus(metagame::OnlineStatus status, const foundation::SafeClock& clock) {
    OnlineStatus = status;
    LastOnline = clock.Now();
}

FriendList ToFriends(const google::protobuf::RepeatedPtrField<protos::DataFriend>& messages) {
    FriendList friends;
    for (const protos::DataFriend& message : messages) friends.push_back(std::make_shared<Friend>(message));
    return friends;
}

Friends::Friends(const protos::DataFriends& message)
    : SentGifts(message.sentgifts()),
      ReceivedGifts(message.receivedgifts()),
      NextRefresh(message.nextrefresh()),
      FriendList(ToFriends(message.friends())) {}

bool Friends::IsToday(std::int64_t time) const {
    // With NextRefresh at 200000 and a day of 86400 seconds, a time of 113600 or later counts as
    // today and 113599 doesn't. A time of 0, for never, falls far outside once NextRefresh holds a
    // real date.
    return NextRefresh - time <= foundation::SecondsPerDay;
}

bool Friends::CanReceiveFrom(const Friend& sender, std::int32_t dailyLimit) const {
    return ReceivedGifts < dailyLimit && !IsToday(sender.LastCollected) && sender.PendingGift;
}

bool Friends::CanSentTo(const Friend& receiver, std::int32_t dailyLimit) const {
    return SentGifts < dailyLimit && !IsToday(receiver.LastSent);
}

}  // namespace metagame
