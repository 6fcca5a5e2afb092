/*
 * Fills one cell of the room list from a room wrapper: the frame and icon, the room's name, the
 * unread badge and a preview of the newest message. Setup does the work and asks IconOf for the
 * icon. It can be called again on the same cell, so both the empty and the filled look are set
 * before it leaves for an empty room.
 */
#include "ui/screens/social/chat/chat_room.h"

#include "engine/core/utf8.h"
#include "engine/views/element.h"
#include "foundation/util/text_case.h"
#include "metagame/social/chat/chat_room_wrapper.h"
#include "ui/components/badges/notification_badge.h"
#include "ui/screens/social/chat/chat_entries.h"
#include "ui/screens/social/chat/chat_message_cells.h"

namespace ui {

ELEMENT(ChatRoom, Widget, background, icon, roomName, lastPlayerName, lastPlayerLetterName, lastMessage,
        lastMessageTime, preview, silence, notificationBadge, lastMessageCutAt)

const char* ChatRoom::IconOf(const metagame::ChatRoomWrapper& room) {
    if (!room.IsPublicRoom()) return "chatRoomGuild";
    // The prefix is tested before the search for "global", so "language_global" would still get
    // the language icon.
    if (room.Name().starts_with("language")) return "chatRoomLanguage";
    return room.Name().find("global") != std::string::npos ? "chatRoomGlobal" : "chatRoomServer";
}

void ChatRoom::Setup(const metagame::ChatRoomWrapper& room, bool isActive) {
    using enum metagame::BadgeType;
    background->SetSpriteKey(isActive ? "cardGold" : "card");
    icon->SetSpriteKey(IconOf(room));
    roomName->SetPlayerText(room.LocalizedName());
    // The room that is open shows no badge, however many messages it counts as unread.
    notificationBadge->SetNotificationBadgeType(isActive || room.UnreadCount() < 1 ? ForceDisabled
                                                : room.IsPublicRoom()              ? ForceEnabledSoft
                                                                                   : ForceEnabled);

    const std::vector<ChatEntry> messages = room.Messages();
    silence->SetActive(messages.empty());
    preview->SetActive(!messages.empty());
    lastMessageTime->SetVisible(!messages.empty());
    if (messages.empty()) return;
    const ChatEntry& last = messages.back();
    const std::string name = last.metadata.playerName.empty() ? "-" : ToOneLine(last.metadata.playerName);
    lastPlayerName->SetPlayerText(name);
    lastPlayerLetterName->SetPlayerText(foundation::ToUpper(FirstCharacters(name, 1)));
    lastMessageTime->SetText(ToChatTime(last.timestamp));
    // The order of the enumerators matters here: GuildMemberJoined and whatever follows it count
    // as guild news, and their message pointer is not read.
    if (last.type() >= ChatEntry::Type::GuildMemberJoined) return lastMessage->SetText(DescribeGuildNews(last));
    lastMessage->SetPlayerText(CutMessage(ToOneLine(last.message->Message), lastMessageCutAt));
}

}  // namespace ui
