/*
 * Shows a room's entries in a list that asks this class for the height and content of its cells,
 * and runs the input field and the jump-to-bottom indicator. Setup hands in the callbacks. After
 * that, UpdateChatStatus and UpdateEntireContent feed it, and both end in ShowState, which picks
 * what stands in for an empty or blocked list. New content passes through RecalculateItems, which
 * decides between following the end and keeping the reader's place.
 */
#include "ui/screens/social/chat/chat_scroll_view.h"

#include <utility>

#include "engine/ui/input_field.h"
#include "engine/views/element.h"
#include "engine/views/views.h"
#include "foundation/localization/localization_extensions.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/display/state_view.h"
#include "ui/screens/social/chat/chat_message_cells.h"

namespace ui {

namespace {

// A distance from the end of the list, in the scroller's own units: at 199 the view still follows
// new messages, at 200 it no longer does.
constexpr float NearBottom = 200;

// Measuring and drawing both pick the cell by this name, so a height is taken from the same kind
// of cell that is later shown. Types without a case of their own become guild news.
const char* CellViewOf(ChatEntry::Type type) {
    using enum ChatEntry::Type;
    switch (type) {
        case TimeStamp:
            return "ChatDateCell";
        case UserMessage:
            return "ChatOtherCell";
        case UserMessageSelf:
            return "ChatOwnCell";
        case SystemAnnouncement:
        case GuildAnnouncement:
            return "ChatAnnouncementCell";
        default:
            return "ChatGuildNewsCell";
    }
}

}  // namespace

ELEMENT(ChatScrollView, Widget, chatMessageScroller, chatInputField, scrollToBottomIndicator,
        scrollToBottomIndicatorNotification, newMessagesLabel, state, SendMessage, JumpToBottom, OnRetryConnection,
        OnKeyboard, OnMessageClicked, UpdateScrollIndicator)

void ChatScrollView::OnCreated() {
    chatInputField->SetVisible(false);
    scrollToBottomIndicator->SetVisible(false);
    chatInputField->placeholder->Get<Label>()->SetText(
        foundation::Localize("chat_message_label", chatInputField->Limit()));
    chatMessageScroller->SetSource(this);
}

void ChatScrollView::Setup(std::function<bool(const std::string&)> sendMessage,
                           std::function<void(metagame::ChatMessagePtr)> messageClicked,
                           std::function<void()> retryConnection) {
    sendMessage_ = std::move(sendMessage);
    messageClicked_ = std::move(messageClicked);
    retryConnection_ = std::move(retryConnection);
}

void ChatScrollView::UpdateChatStatus(ChatStatus status, const std::string& lockedMessage) {
    if (std::exchange(status_, status) == status) return;
    // Stored before the list is cleared, because UpdateEntireContent calls ShowState, which may
    // already read it.
    lockedMessage_ = lockedMessage;
    chatInputField->SetVisible(status == ChatStatus::Connected);
    if (status == ChatStatus::Disconnected || status == ChatStatus::Disabled || status == ChatStatus::Locked)
        UpdateEntireContent({});
    ShowState();
}

void ChatScrollView::ShowState() {
    switch (status_) {
        case ChatStatus::Connected:
        case ChatStatus::Muted:
            return state->ShowIfEmpty(content_.empty());
        case ChatStatus::Disconnected:
            return state->ShowFailed("chat_away");
        case ChatStatus::Disabled:
            return state->ShowLocked("chat_disabled");
        case ChatStatus::Locked:
            return state->ShowLocked(lockedMessage_);
        case ChatStatus::Reconnecting:
            return content_.empty() ? state->ShowLoading() : state->Hide();
    }
}

void ChatScrollView::UpdateEntireContent(const std::vector<ChatEntry>& messages) {
    std::vector<ChatEntry> entries = WithDateSeparators(messages);
    // Unchanged content leaves here, without a reload that would disturb the scroll position.
    if (entries == content_) return;
    // Counts by the difference in entries: going from 10 to 13 adds 3, and clearing 13 takes 13
    // off. UpdateScrollIndicator shows numbers above zero and resets the count near the bottom.
    newMessagesCount_ += static_cast<int>(entries.size()) - static_cast<int>(content_.size());
    // Replaced before the heights are swept, so that messages dropped from the list have lost this
    // holder when their use count is read.
    content_ = std::move(entries);
    // Of messages that nobody else holds any more.
    std::erase_if(heights_, [](const auto& each) { return each.first.use_count() == 1; });
    RecalculateItems();
    ShowState();
}

// A player who reads older messages keeps the place.
void ChatScrollView::RecalculateItems() {
    // Asked before the reload, which can change the range that IsNearBottom measures against. The
    // exchange clears the request, so it holds for one update.
    const bool followsEnd = std::exchange(ShouldScrollToBottom, false) || IsNearBottom();
    const float position = chatMessageScroller->Position();
    chatMessageScroller->Reload(followsEnd ? 1 : chatMessageScroller->Normalized());
    if (!followsEnd) chatMessageScroller->SetPosition(position);
    wasNearBottom_ = followsEnd;
    UpdateScrollIndicator();
}

// The newest message stays in sight when the keyboard takes room.
void ChatScrollView::OnLateUpdate() {
    const float height = chatMessageScroller->Box().Size().y;
    // After a resize IsNearBottom may already say no, so the answer kept from the frame before
    // decides whether to jump.
    if (std::exchange(listHeight_, height) != height && wasNearBottom_) JumpToBottom();
    wasNearBottom_ = IsNearBottom();
}

bool ChatScrollView::IsNearBottom() const {
    return chatMessageScroller->Range() - chatMessageScroller->Position() < NearBottom;
}

void ChatScrollView::UpdateScrollIndicator() {
    if (IsNearBottom()) newMessagesCount_ = 0;
    scrollToBottomIndicatorNotification->SetActive(newMessagesCount_ > 0);
    newMessagesLabel->SetText(newMessagesCount_ > 0 ? std::to_string(newMessagesCount_) : "");
    scrollToBottomIndicator->SetVisible(!IsNearBottom());
}

void ChatScrollView::JumpToBottom() {
    chatMessageScroller->StopMoving();
    chatMessageScroller->SetPosition(chatMessageScroller->Range());
    UpdateScrollIndicator();
}

void ChatScrollView::SendMessage() {
    // The flag stops a second send that the callback might set off while the first is still
    // running.
    if (sendingMessage_ || chatInputField->Text().empty() || !sendMessage_) return;
    JumpToBottom();
    sendingMessage_ = true;
    if (sendMessage_(chatInputField->Text())) chatInputField->SetText("");
    sendingMessage_ = false;
}

void ChatScrollView::OnKeyboard(KeyboardStatus status) {
    if (status != KeyboardStatus::Done || chatInputField->Text().empty()) return;
    // A refused message stays in the field, so an empty field afterwards means that it was sent
    // and the keyboard may open again.
    SendMessage();
    // One line is seldom all.
    if (chatInputField->Text().empty()) chatInputField->Activate();
}

void ChatScrollView::OnRetryConnection() {
    if (retryConnection_) retryConnection_();
}

void ChatScrollView::OnMessageClicked(int index) {
    if (index >= 0 && messageClicked_) messageClicked_(content_.at(index).message);
}

float ChatScrollView::CellLength(ListView&, int index) {
    // A list that is resized while hidden asks for what it last knew.
    if (index >= static_cast<int>(content_.size())) return 0;
    const ChatEntry& entry = content_[index];
    // Entries without a message have no key for the height cache and are measured on each request.
    if (!entry.message) return MeasureEntry(entry);
    // One lookup both finds a known height and makes room for a new one, which is filled in on the
    // next line.
    const auto [height, isNew] = heights_.try_emplace(entry.message);
    if (isNew) height->second = MeasureEntry(entry);
    return height->second;
}

float ChatScrollView::MeasureEntry(const ChatEntry& entry) {
    // Keyed by view name, so types that share a cell, such as the two announcements, share one
    // sample too.
    Ref<Node>& sample = samples_[CellViewOf(entry.type())];
    if (!sample) {
        sample = &Views::Current().Create(CellViewOf(entry.type()), Owner());
        sample->SetActive(false);
    }
    return sample->Get<ChatMessageCell>()->GetSize(entry);
}

Node& ChatScrollView::CellAt(ListView& list, int index) {
    const ChatEntry& entry = content_.at(index);
    Node& cell = list.Take(CellViewOf(entry.type()));
    cell.Get<ChatMessageCell>()->Setup(entry);
    return cell;
}

}  // namespace ui
