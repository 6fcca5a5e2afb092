/*
 * Fills the cells of a chat list and measures the bubbles. Setup and GetSize both lay out the
 * message through SetMessageText, so the height that a list reserves is the one that the bubble
 * gets. Names and messages come from players, so they are set as player text, or go through
 * PlayerText or ConvertLink where the label reads tags.
 */
#include "ui/screens/social/chat/chat_message_cells.h"

#include <algorithm>
#include <cmath>

#include "engine/views/element.h"
#include "foundation/localization/localization_extensions.h"
#include "foundation/util/text_utils.h"
#include "ui/components/club/club_badge.h"

namespace ui {

namespace {

// What a bubble has around its text, with the line of name and time above it.
constexpr Vec2 BubbleFrame{76, 94};
constexpr float NameToTime = 24;
constexpr std::size_t LongestSenderName = 24;

std::string SenderOf(const ChatEntry& entry) {
    if (entry.type() == ChatEntry::Type::SystemAnnouncement) return foundation::Localize("announcement");
    if (entry.type() == ChatEntry::Type::GuildAnnouncement) return foundation::Localize("guild_announcement");
    const std::string& name = entry.metadata.playerName;
    // Cut after it is put on one line. A longer name shows 24 characters and the dots.
    return name.empty() ? foundation::Localize("default_name") : CutMessage(ToOneLine(name), LongestSenderName);
}

}  // namespace

ELEMENT(ChatMessageUserMessageCell, Widget, badge, clubNameLabel, timeLabel, messageLabel, messageBackground,
        messageMaxWidth, webHost)
ELEMENT(ChatMessageTimeStampCell, Widget, dateLabel)
ELEMENT(ChatMessageGuildMemberUpdateCell, Widget, messageLabel)

void ChatMessageUserMessageCell::Setup(const ChatEntry& entry) {
    if (badge) badge->Setup(entry.metadata.badgeInfo);
    clubNameLabel->SetPlayerText(SenderOf(entry));
    timeLabel->SetText(ToChatTime(entry.timestamp));
    Vec2 text = SetMessageText(entry);
    const float heading = clubNameLabel->PreferredSize().x + NameToTime + timeLabel->PreferredSize().x;
    // The bubble fits the wider of message and heading, but not more than messageMaxWidth. A text
    // 100.4 wide under a heading of 150 gives 152, and the frame makes it 228.
    text.x = std::min(std::ceil(std::max(text.x, heading)) + 2, messageMaxWidth);
    messageBackground->Box().SetSize(text + BubbleFrame);
}

float ChatMessageUserMessageCell::GetSize(const ChatEntry& entry) {
    return SetMessageText(entry).y + BubbleFrame.y;
}

// Returns the room that it takes.
Vec2 ChatMessageUserMessageCell::SetMessageText(const ChatEntry& entry) {
    const std::string text = ToOneLine(entry.message->Message);
    const auto linked = ConvertLink(text, webHost, foundation::Localize("replay_label"));
    linked ? messageLabel->SetText(*linked) : messageLabel->SetPlayerText(text);
    // Set both ways, since the same cell takes one entry after another and may have held a link
    // before.
    messageLabel->SetTouchable(linked.has_value());
    const Vec2 size = messageLabel->PreferredSize(messageMaxWidth);
    // An empty message still gets the height of the font size.
    return {size.x, std::ceil(std::max(size.y, messageLabel->Style().size))};
}

std::string DescribeGuildNews(const ChatEntry& entry) {
    constexpr const char* keys[] = {"guild_member_joined", "guild_member_left", "guild_member_kicked",
                                    "guild_member_promoted", "guild_member_demoted"};
    // The keys stand in the order of the entry types from GuildMemberJoined on, so a new type
    // needs its key at the same place. Other types must not be passed, as the index is not
    // checked.
    const char* key = keys[static_cast<int>(entry.type()) - static_cast<int>(ChatEntry::Type::GuildMemberJoined)];
    // The result is read as text with tags, so the name has to go through PlayerText.
    return foundation::Localize(key, foundation::TextUtils::PlayerText(SenderOf(entry)));
}

}  // namespace ui
