/*
 * Keeps one joined room's messages sorted by time, from three sources: the live event, the history
 * and the player's own sending. All of them go through Keep(), which drops entries without a type
 * and handles repeated ids. Blocked players' messages are kept too and are only filtered out on
 * reading, so the lists and counts follow the friends cache as it changes.
 */
#include "metagame/social/chat/chat_room_wrapper.h"

#include <algorithm>
#include <iterator>
#include <nlohmann/json.hpp>
#include <ranges>
#include <stdexcept>
#include <utility>

#include "chat/chat_room.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "foundation/localization/game_localization_extensions.h"
#include "foundation/localization/localization_extensions.h"
#include "foundation/time/safe_clock.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/social/friends/metagame_friends_cache.h"
#include "metagame/social/guild/metagame_guild_cache.h"

namespace metagame {

ChatRoomWrapper::ChatRoomWrapper(std::shared_ptr<chat::ChatRoom> room, MetagameProvider& provider)
    : room_(std::move(room)), provider_(provider), playerId_(provider.PlayerCache().PublicId()) {
    // Listening starts before the history is asked for, so nothing falls in between; what comes
    // both ways is caught by its id.
    hearing_ = room_->OnReceiveMessage.Subscribe([this](const chat::ChatMessage& message) {
        if (Keep(message, Order::Latest)) OnReceiveMessage.Raise();
    });
    // A room that is left calls nobody.
    room_->GetMessageHistory(
        HistorySize,
        [this](const std::vector<chat::ChatHistoryMessage>& history) {
            // Each entry goes to the front of its second, so the walk runs backwards: for a, b and
            // c of one second, c goes in first, then b before it and a before that, which gives a,
            // b, c again.
            for (const auto& entry : std::views::reverse(history)) Keep(entry.Message, Order::Earliest);
            OnReceiveMessage.Raise();
        },
        [](const std::string& error) { engine::LogError("Failed to Subscribe to room: {}", error); });
}

ChatRoomWrapper::~ChatRoomWrapper() {
    room_->UnsubscribeClient();
}

bool ChatRoomWrapper::GetIsPublicRoom(std::string_view name) {
    return name.starts_with("server") || name.starts_with("global") || name.starts_with("language");
}

const std::string& ChatRoomWrapper::Name() const {
    return room_->Name();
}

std::string ChatRoomWrapper::LocalizedName() const {
    const GuildPtr& guild = provider_.GuildCache().Guild();
    // Without a guild the general word for one takes the place of its name.
    return foundation::ToLocalizedRoomName(Name(), guild ? guild->Name : foundation::Localize("guild"));
}

// Needs an entry with a message, which holds for all that Keep() stores. Strangers, for whom there
// is no friend entry, are shown.
bool ChatRoomWrapper::IsShown(const ChatMessageWrapper& entry) const {
    const FriendPtr known = provider_.FriendsCache().GetFriend(entry.message->GetPlayerId());
    return !known || (known->Status != FriendshipStatus::Blocked && known->Status != FriendshipStatus::BlockedBy);
}

std::vector<ChatMessageWrapper> ChatRoomWrapper::Messages() const {
    std::vector<ChatMessageWrapper> shown;
    std::ranges::copy_if(messages_, std::back_inserter(shown), [this](const auto& entry) { return IsShown(entry); });
    return shown;
}

int ChatRoomWrapper::UnreadCount() const {
    // Filtered in the same way as Messages(), so a badge can't count what the list doesn't show.
    return static_cast<int>(std::ranges::count_if(
        messages_, [this](const auto& entry) { return room_->IsUnread(entry.message->id) && IsShown(entry); }));
}

void ChatRoomWrapper::SetReading(bool reading) {
    room_->SetReading(reading);
}

void ChatRoomWrapper::MarkAsRead() {
    room_->MarkAsRead();
    // Reading changes no message, so it has an event of its own, through which the cache updates
    // its observers.
    OnMessageRead.Raise();
}

bool ChatRoomWrapper::SendMessage(const std::string& message) {
    chat::ChatMessage shown("oxivq", playerId_, message, provider_.SafeClock().Now());
    shown.SetMetadata(GetMetadata().ToJson());
    // An attempt that fails doesn't count, or the next one would be swallowed as its repetition.
    RepeatGuard guard = repeatGuard_;
    try {
        // The guard notes the attempt even when it holds the text back. If "hi" is sent at second
        // 100, a second one at 101 is within 2 seconds and a third at 104 is within 4 of that one,
        // so both are only shown. When the text does go out, the room's own version of the message
        // replaces the local one.
        if (!guard.IsSpammingMessage(message, engine::FrameLoop::Current().UtcSeconds()))
            shown = room_->SendMessage(message, *shown.Metadata);
    } catch (const std::logic_error& refusal) {
        // The changed copy of the guard is dropped here and nothing is added to the list, so the
        // player can try the same text again.
        engine::LogWarning("Failed to send message: {}", refusal.what());
        return false;
    }
    repeatGuard_ = std::move(guard);
    Keep(shown, Order::Latest);
    OnReceiveMessage.Raise();
    return true;
}

ChatMessageWrapper::Metadata ChatRoomWrapper::GetMetadata() const {
    const MetagamePlayerCache& player = provider_.PlayerCache();
    // Marked as UserMessage and not as the player's own, since others read it too;
    // ChatMessageWrapper::Message() works that out on each side.
    return {ChatMessageWrapper::Type::UserMessage, player.Name(), player.ClubBadgeInfo().ToMask()};
}

bool ChatRoomWrapper::Keep(const chat::ChatMessage& message, Order withinSecond) {
    const bool isOwn = message.GetPlayerId() == playerId_;
    ChatMessageWrapper entry = ChatMessageWrapper::Message(std::make_shared<chat::ChatMessage>(message), isOwn);
    // Comes before the id is noted, so a refused message leaves no trace.
    if (!entry.HasValidType()) return false;
    // A known id means a repetition: from others it is ignored, from the player it replaces the
    // entry held.
    if (!messagesIds_.insert(message.id).second) {
        if (!isOwn) return false;
        // What the broker hands back takes the place of what was shown on sending.
        std::erase_if(messages_, [&](const ChatMessageWrapper& held) { return *held.message == message; });
    }
    // The search needs the list sorted by timestamp, and inserting at either end of the range
    // keeps it so. With 10, 12, 12, 15 and a new 12, Latest puts it just before the 15 and
    // Earliest just after the 10.
    const auto second = std::ranges::equal_range(messages_, entry.timestamp, {}, &ChatMessageWrapper::timestamp);
    messages_.insert(withinSecond == Order::Latest ? second.end() : second.begin(), entry);
    return true;
}

}  // namespace metagame
