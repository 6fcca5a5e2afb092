#pragma once

#include <string>

#include "engine/ui/label.h"
#include "engine/ui/optional_ref.h"
#include "engine/ui/picture.h"
#include "ui/screens/social/chat/chat_entries.h"

namespace ui {

using namespace engine;

class ClubBadge;

// "Zoë joined the guild", as a text with tags.
std::string DescribeGuildNews(const ChatEntry& entry);

// A cell of a chat list.
class ChatMessageCell : public Widget {
public:
    virtual void Setup(const ChatEntry& entry) = 0;
    // The height that the entry needs. It may stay in the cell.
    virtual float GetSize(const ChatEntry&) { return Box().Size().y; }
};

// What a player says, or an announcement, in a bubble as large as its text.
class ChatMessageUserMessageCell final : public ChatMessageCell {
public:
    OptionalRef<ClubBadge> badge;
    Ref<Label> clubNameLabel, timeLabel, messageLabel;
    Ref<Picture> messageBackground;
    float messageMaxWidth = 0;
    std::string webHost;  // of the links to replays

    void Setup(const ChatEntry& entry) override;
    float GetSize(const ChatEntry& entry) override;

private:
    Vec2 SetMessageText(const ChatEntry& entry);
};

class ChatMessageTimeStampCell final : public ChatMessageCell {
public:
    Ref<Label> dateLabel;

    void Setup(const ChatEntry& entry) override { dateLabel->SetText(ToChatDate(entry.timestamp)); }
};

class ChatMessageGuildMemberUpdateCell final : public ChatMessageCell {
public:
    Ref<Label> messageLabel;

    void Setup(const ChatEntry& entry) override { messageLabel->SetText(DescribeGuildNews(entry)); }
};

}  // namespace ui
