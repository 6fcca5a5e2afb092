#pragma once

#include "engine/ui/label.h"
#include "engine/ui/picture.h"

namespace metagame {
class ChatRoomWrapper;
}

namespace ui {

using namespace engine;

class NotificationBadge;

// A cell of the list of rooms: a room's name, its last message, and whether there are unread ones.
class ChatRoom final : public Widget {
public:
    Ref<Picture> background, icon;
    Ref<Label> roomName, lastPlayerName, lastPlayerLetterName, lastMessage, lastMessageTime;
    Ref<Node> preview, silence;
    Ref<NotificationBadge> notificationBadge;
    int lastMessageCutAt = 0;

    static const char* IconOf(const metagame::ChatRoomWrapper& room);
    void Setup(const metagame::ChatRoomWrapper& room, bool isActive);
};

}  // namespace ui
