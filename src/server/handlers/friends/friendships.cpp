/*
 * Changes the relation between the logged-in player and another one as a pair of entries, one in
 * each player's list. Lists are reached through Of, which first renews the gift day and drops
 * expired requests, so the other methods can take them as current. The public operations check
 * their rules and leave the writing to Relate and Part, which change both sides. When a pair
 * parts, today's gift times are set aside, and Open puts them back if the two meet again that day.
 */
#include "server/handlers/friends/friendships.h"

#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "metagame/social/friends/friends.h"
#include "metagame/social/friends/metagame_friends_config.h"
#include "server/bounds.h"
#include "server/handlers/house/house_clubs.h"
#include "server/handlers/player/presence.h"
#include "server/handlers/player/public_profile.h"
#include "server/records/social.pb.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using protos::FriendshipStatus;

namespace {

const metagame::MetagameFriendsConfig& GetRules(const RouteContext& context) {
    return Config<metagame::MetagameFriendsConfig>(context);
}

// The counters of the day, by which the game judges what can be sent and collected.
metagame::Friends GetGiftDay(const protos::DataFriends& friends) {
    metagame::Friends day;
    day.SentGifts = friends.sentgifts();
    day.ReceivedGifts = friends.receivedgifts();
    day.NextRefresh = friends.nextrefresh();
    return day;
}

std::int64_t CountIn(const protos::DataFriends& friends, FriendshipStatus status) {
    return std::ranges::count(friends.friends(), status, &protos::DataFriend::status);
}

// An own entry of blocked doesn't show whether the other one has blocked too, so their list is
// asked.
bool HasBlocked(const protos::DataFriends& friends, const std::string& playerId) {
    return std::ranges::any_of(friends.friends(), [&](const protos::DataFriend& entry) {
        return entry.playerid() == playerId && entry.status() == FriendshipStatus::blocked;
    });
}

}  // namespace

// Of uses context_, so the class has to declare context_ before own_: members are initialised in
// that order. own_ refers to the stored list, so later reads see what Relate and Part have
// changed.
Friendships::Friendships(RouteContext& context) : context_(context), own_(Of(context.PlayerId())) {}

protos::DataFriends& Friendships::Of(const std::string& playerId) const {
    auto& friends = context_.Account(playerId).Get<protos::DataFriends>();
    const std::int64_t now = context_.Now();
    const std::int64_t tomorrow = foundation::SafeClock::Midnight(now) + foundation::SecondsPerDay;
    // A list renewed on Tuesday holds the start of Wednesday; on Wednesday tomorrow is the start
    // of Thursday, so the two differ and the counters go to zero. A list that was never used
    // differs as well.
    if (friends.nextrefresh() != tomorrow) {
        friends.set_sentgifts(0);
        friends.set_receivedgifts(0);
        friends.set_nextrefresh(tomorrow);
        context_.Account(playerId).Get<records::GiftsOfParted>().Clear();
    }
    auto& entries = *friends.mutable_friends();
    // With 7 days, a request exactly 7 days old stays and one a second older goes; friends and
    // blocks don't expire. As entries can vanish here, don't hold a pointer to one over another
    // call of Of for the same player.
    const std::int64_t oldest = now - GetRules(context_).ExpireOldRequestsDays * foundation::SecondsPerDay;
    entries.erase(std::remove_if(entries.begin(), entries.end(),
                                 [oldest](const protos::DataFriend& entry) {
                                     const bool isOpen = entry.status() == FriendshipStatus::requested ||
                                                         entry.status() == FriendshipStatus::pending;
                                     return isOpen && entry.requestedat() < oldest;
                                 }),
                  entries.end());
    return friends;
}

const protos::DataFriend* Friendships::Find(const std::string& playerId) const {
    const auto entry = std::ranges::find(own_.friends(), playerId, &protos::DataFriend::playerid);
    return entry == own_.friends().end() ? nullptr : &*entry;
}

FriendshipStatus Friendships::GetStatus(const std::string& playerId) const {
    const protos::DataFriend* entry = Find(playerId);
    return entry ? entry->status() : FriendshipStatus::none;
}

std::int32_t Friendships::Count(FriendshipStatus status) const {
    return static_cast<std::int32_t>(CountIn(own_, status));
}

std::vector<std::string> Friendships::GetAll(FriendshipStatus status) const {
    std::vector<std::string> ids;
    for (const protos::DataFriend& entry : own_.friends()) {
        if (entry.status() == status) ids.push_back(entry.playerid());
    }
    return ids;
}

protos::DataFriend& Friendships::Open(const std::string& playerId, const std::string& otherId) const {
    auto& entries = *Of(playerId).mutable_friends();
    const auto found = std::ranges::find(entries, otherId, &protos::DataFriend::playerid);
    if (found != entries.end()) return *found;
    protos::DataFriend& entry = *entries.Add();
    entry.set_playerid(otherId);
    // Who parts and makes friends again gets no second gift for it.
    const auto& parted = context_.Account(playerId).Read<records::GiftsOfParted>().friends();
    // Of above has already cleared the times of earlier days, so what is found is from the current
    // gift day. A friend who was sent a gift at 10:00, deleted at 11:00 and regained at 12:00
    // starts with 10:00 as the time last sent.
    if (const auto times = parted.find(otherId); times != parted.end()) {
        entry.set_lastsent(times->second.sent_at());
        entry.set_lastcollected(times->second.collected_at());
    }
    return entry;
}

void Friendships::Relate(const std::string& playerId, FriendshipStatus mine, FriendshipStatus theirs) const {
    // One pass for each side, with the roles swapped: after a request the player's entry says
    // requested and the other's says pending.
    for (const auto& [owner, other, status] :
         {std::tuple(context_.PlayerId(), playerId, mine), std::tuple(playerId, context_.PlayerId(), theirs)}) {
        if (IsHouseClub(owner)) continue;
        protos::DataFriend& entry = Open(owner, other);
        entry.set_status(status);
        // Both sides get the time, since each list expires its own entry by it.
        if (status == FriendshipStatus::requested || status == FriendshipStatus::pending) {
            entry.set_requestedat(context_.Now());
        }
        if (status == FriendshipStatus::approved) entry.set_approvedat(context_.Now());
    }
}

void Friendships::Part(const std::string& playerId) const {
    const std::int64_t today = foundation::SafeClock::Midnight(context_.Now());
    for (const auto& [owner, other] :
         {std::pair(context_.PlayerId(), playerId), std::pair(playerId, context_.PlayerId())}) {
        auto& entries = *Of(owner).mutable_friends();
        const auto entry = std::ranges::find(entries, other, &protos::DataFriend::playerid);
        if (entry == entries.end()) continue;
        // One time from today is enough for both to be kept: sent yesterday at 22:00 and collected
        // today at 08:00 saves the pair. A gift still waiting goes with the entry, since Open puts
        // back only the times.
        if (std::max(entry->lastsent(), entry->lastcollected()) >= today) {
            auto& parted = *context_.Account(owner).Get<records::GiftsOfParted>().mutable_friends();
            parted[other].set_sent_at(entry->lastsent());
            parted[other].set_collected_at(entry->lastcollected());
        }
        entries.erase(entry);
    }
}

void Friendships::Request(const std::string& playerId) {
    Require(playerId != context_.PlayerId(), "Nobody is a friend of their own");
    // Both asked: they agree.
    if (GetStatus(playerId) == FriendshipStatus::pending) return Approve(playerId);
    // Asking twice is no error, and it doesn't extend the time after which the request expires.
    if (GetStatus(playerId) == FriendshipStatus::requested) return;
    Check(GetStatus(playerId) == FriendshipStatus::none, "error_friend_operation_failed");
    const auto& rules = GetRules(context_);
    // Stands before the branch for clubs, so they need a free place like any other friend.
    Check(Count(FriendshipStatus::approved) < rules.MaxFriendsAllowed, "error_friends_limit_reached");
    if (IsHouseClub(playerId)) {
        Require(context_.HasAccount(playerId), "No such club");
        return Relate(playerId, FriendshipStatus::approved, FriendshipStatus::approved);
    }
    Check(Count(FriendshipStatus::requested) < Bounds::MostAskedOrBlocked, "error_friend_operation_failed");
    Check(CountIn(Of(playerId), FriendshipStatus::pending) < rules.MaxRequestsAllowed,
          "error_friend_has_too_many_requests");
    Relate(playerId, FriendshipStatus::requested, FriendshipStatus::pending);
}

// Gives the first obstacle as the error text for Approve, while CanApprove only asks whether there
// is one; so single approvals and the batch judge alike. The limits are tested at approval because
// either list may have filled since the request: with a limit of 50, 49 friends pass and 50 don't.
std::string Friendships::FindObstacle(const std::string& playerId) const {
    // The other one may have thought better of it.
    if (GetStatus(playerId) != FriendshipStatus::pending) return "error_friend_operation_failed";
    const std::int32_t most = GetRules(context_).MaxFriendsAllowed;
    if (Count(FriendshipStatus::approved) >= most) return "error_friends_limit_reached";
    if (CountIn(Of(playerId), FriendshipStatus::approved) >= most) return "error_friend_has_too_many_friends";
    return {};
}

void Friendships::Approve(const std::string& playerId) {
    const std::string obstacle = FindObstacle(playerId);
    Check(obstacle.empty(), obstacle);
    Relate(playerId, FriendshipStatus::approved, FriendshipStatus::approved);
}

void Friendships::Deny(const std::string& playerId) {
    // Without this test a late denial would end a friendship that was already approved.
    if (GetStatus(playerId) == FriendshipStatus::pending) Part(playerId);
}

void Friendships::Delete(const std::string& playerId) {
    const FriendshipStatus status = GetStatus(playerId);
    // Part erases both entries, so without this test a blocked player could lift the block by
    // deleting.
    if (status != FriendshipStatus::blocked && status != FriendshipStatus::blockedBy) Part(playerId);
}

void Friendships::Block(const std::string& playerId) {
    Require(playerId != context_.PlayerId(), "Nobody blocks themselves");
    Check(Count(FriendshipStatus::blocked) < Bounds::MostAskedOrBlocked, "error_friend_operation_failed");
    // Asked before Part, which erases the entry it is read from. If B had blocked A and now A
    // blocks B, both entries say blocked; otherwise B's says blockedBy.
    const bool isMutual = HasBlocked(Of(playerId), context_.PlayerId());
    Part(playerId);
    Relate(playerId, FriendshipStatus::blocked, isMutual ? FriendshipStatus::blocked : FriendshipStatus::blockedBy);
}

void Friendships::Unblock(const std::string& playerId) {
    if (GetStatus(playerId) != FriendshipStatus::blocked) return;
    // Read before Part, as in Block. If the other's block still stands, the own entry comes back
    // as blockedBy; if not, both entries are gone and the two are strangers, even if they were
    // friends before the block.
    const bool isMutual = HasBlocked(Of(playerId), context_.PlayerId());
    Part(playerId);
    if (isMutual) Relate(playerId, FriendshipStatus::blockedBy, FriendshipStatus::blocked);
}

bool Friendships::CanSendGift(const std::string& playerId) const {
    const protos::DataFriend* entry = Find(playerId);
    return entry && entry->status() == FriendshipStatus::approved &&
           GetGiftDay(own_).CanSentTo(metagame::Friend(*entry), GetRules(context_).SendGiftsDailyLimit);
}

void Friendships::SendGift(const std::string& playerId) {
    Require(CanSendGift(playerId), "No gift can be sent to this player now");
    Open(context_.PlayerId(), playerId).set_lastsent(context_.Now());
    // Only the sender's counter rises here; the receiver's rises when they collect. A club has no
    // entry to mark, so its gift in return is marked in the sender's own one.
    own_.set_sentgifts(own_.sentgifts() + 1);
    (IsHouseClub(playerId) ? Open(context_.PlayerId(), playerId) : Open(playerId, context_.PlayerId()))
        .set_pendinggift(true);
}

bool Friendships::CanCollectGift(const std::string& playerId) const {
    const protos::DataFriend* entry = Find(playerId);
    return entry && entry->status() == FriendshipStatus::approved &&
           GetGiftDay(own_).CanReceiveFrom(metagame::Friend(*entry), GetRules(context_).ReceiveGiftsDailyLimit);
}

void Friendships::CollectGift(const std::string& playerId) {
    Require(CanCollectGift(playerId), "No gift from this player can be collected now");
    // The reward is left to the caller; here the gift is only marked as taken and counted for the
    // day.
    protos::DataFriend& entry = Open(context_.PlayerId(), playerId);
    entry.set_lastcollected(context_.Now());
    entry.set_pendinggift(false);
    own_.set_receivedgifts(own_.receivedgifts() + 1);
}

protos::DataFriends Friendships::Describe() const {
    protos::DataFriends friends = own_;
    friends.clear_friends();
    for (const protos::DataFriend& entry : own_.friends()) {
        // The description reads the other's account, so entries without one are left out.
        if (!context_.HasAccount(entry.playerid())) continue;
        *friends.add_friends() = entry.status() == FriendshipStatus::blockedBy ? entry : Describe(entry);
    }
    return friends;
}

protos::DataFriend Friendships::Describe(const protos::DataFriend& entry) const {
    const std::string& id = entry.playerid();
    const protos::DataPlayer& player = context_.Account(id).Read<protos::AuthenticatePayload>().dataplayer();
    // The profile is filled into a copy and read afresh on each call, so the stored entry stays as
    // it was. It needn't come from the list: the search passes one made on the spot.
    protos::DataFriend described = entry;
    described.set_username(player.username());
    described.set_clubbadgemask(player.clubbadgemask());
    described.set_progress(player.campaignstageid());
    described.set_servernumber(player.servernumber());
    described.set_power(GetTeamPower(context_, id, battle::MatchType::Campaign));
    described.set_lastonline(GetLastOnline(context_, id));
    described.set_onlinestatus(GetOnlineStatus(context_, id));
    return described;
}

}  // namespace server
