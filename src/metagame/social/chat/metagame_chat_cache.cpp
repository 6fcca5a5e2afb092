/*
 * Holds two lists that change separately: the names of the rooms the player may join, and the
 * joined rooms themselves, which it owns. Changes in a room, in the friends or in the guild are
 * passed on to this cache's observers. Taking a room out of the list destroys it, and its
 * destructor leaves the chat room.
 */
#include "metagame/social/chat/metagame_chat_cache.h"

#include <algorithm>

#include "metagame/framework/metagame_provider.h"
#include "metagame/social/chat/chat_room_wrapper.h"
#include "metagame/social/friends/metagame_friends_cache.h"
#include "metagame/social/guild/metagame_guild_cache.h"

namespace metagame {

namespace {

bool IsGuildRoom(const std::string& name) {
    return name.starts_with("guild");
}

}  // namespace

MetagameChatCache::MetagameChatCache(MetagameProvider& provider) : MetagameCache(provider) {}
// Defined here because the header only declares ChatRoomWrapper, and destroying the owned rooms
// needs the whole type.
MetagameChatCache::~MetagameChatCache() = default;

ChatRoomWrapper* MetagameChatCache::FindRoom(std::string_view name) const {
    const auto room = std::ranges::find(chatRooms_, name, &ChatRoomWrapper::Name);
    return room == chatRooms_.end() ? nullptr : room->get();
}

ChatRoomWrapper* MetagameChatCache::FindGuildRoom() const {
    const auto room = std::ranges::find_if(chatRooms_, IsGuildRoom, &ChatRoomWrapper::Name);
    return room == chatRooms_.end() ? nullptr : room->get();
}

void MetagameChatCache::AddChatRoom(std::unique_ptr<ChatRoomWrapper> room) {
    // The handle can be let go because the event belongs to the room, which this cache owns.
    room->OnReceiveMessage.Subscribe([this] { NotifyObservers(); }).Detach();
    room->OnMessageRead.Subscribe([this] { NotifyObservers(); }).Detach();
    chatRooms_.push_back(std::move(room));
    // One subscription serves all rooms: each added room replaces the one before, so observers
    // aren't told once per room.
    friendsChanged_ = Provider().FriendsCache().AddCacheObserverCallback([this] { NotifyObservers(); });
    guildChanged_ = Provider().GuildCache().AddCacheObserverCallback([this] { NotifyObservers(); });
}

void MetagameChatCache::ClearChatRooms() {
    // Pointers from FindRoom() and FindGuildRoom() dangle after this.
    chatRooms_.clear();
}

NotificationBadgeState MetagameChatCache::HasUnreadMessage() const {
    // The first room in the list with something unread decides the badge alone: a soft one if it
    // is public, an important one if not.
    const auto unread = std::ranges::find_if(chatRooms_, [](const auto& room) { return room->UnreadCount() > 0; });
    if (unread == chatRooms_.end()) return NotificationBadgeState::Disabled;
    return (*unread)->IsPublicRoom() ? NotificationBadgeState::SoftNotification
                                     : NotificationBadgeState::ImportantNotification;
}

void MetagameChatCache::OptRemoveGuildChat() {
    // The name goes as well as the room, or the next connection would join it again. Without such
    // a name nothing changes and nobody is told.
    if (std::erase_if(roomNames_, IsGuildRoom) == 0) return;
    std::erase_if(chatRooms_, [](const auto& room) { return IsGuildRoom(room->Name()); });
    NotifyObservers();
}

}  // namespace metagame
