#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "metagame/framework/badges/badge_type.h"
#include "metagame/framework/metagame_cache.h"

namespace metagame {

class ChatRoomWrapper;

// The rooms that the server has authorised, and those that are joined. Observers hear of all that changes what
// a room shows, and of a room being marked as read.
class MetagameChatCache final : public MetagameCache {
public:
    explicit MetagameChatCache(MetagameProvider& provider);
    ~MetagameChatCache() override;

    const std::vector<std::string>& GetRoomNames() const { return roomNames_; }
    void UpdateCache(std::vector<std::string> rooms) { roomNames_ = std::move(rooms); }
    void AddRoomName(const std::string& name) { roomNames_.push_back(name); }
    void RemoveRoomName(const std::string& name) { std::erase(roomNames_, name); }

    // In the order of their names. They stay while the chat is disconnected; any change may end them.
    const std::vector<std::unique_ptr<ChatRoomWrapper>>& ChatRooms() const { return chatRooms_; }
    // Null when it isn't joined.
    ChatRoomWrapper* FindRoom(std::string_view name) const;
    ChatRoomWrapper* FindGuildRoom() const;
    bool IsSubscribedToRoom(std::string_view name) const { return FindRoom(name) != nullptr; }
    // These tell no observer.
    void AddChatRoom(std::unique_ptr<ChatRoomWrapper> room);
    void ClearChatRooms();

    NotificationBadgeState HasUnreadMessage() const;
    void OptRemoveGuildChat();

private:
    std::vector<std::string> roomNames_;
    std::vector<std::unique_ptr<ChatRoomWrapper>> chatRooms_;
    // They say whose messages a room hides, and what the guild's is called.
    engine::Subscription friendsChanged_, guildChanged_;
};

}  // namespace metagame
