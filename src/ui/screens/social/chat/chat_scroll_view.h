#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/ui/keyboard.h"
#include "engine/ui/list_view.h"
#include "ui/screens/social/chat/chat_entries.h"

namespace engine {
class InputField;
class Label;
}  // namespace engine

namespace ui {

using namespace engine;

class SmartButton;
class StateView;

enum class ChatStatus { Connected, Disconnected, Disabled, Locked, Muted, Reconnecting };

// The messages of a room, the field to write in, and what stands in their place without a connection. It knows nothing
// of the chat service: a ChatPanel works it.
class ChatScrollView final : public Widget, private ListSource {
public:
    Ref<ListView> chatMessageScroller;
    Ref<InputField> chatInputField;
    Ref<Node> scrollToBottomIndicatorNotification;
    Ref<SmartButton> scrollToBottomIndicator;
    Ref<Label> newMessagesLabel;
    Ref<StateView> state;
    // The next change of the messages shows the newest, wherever the player was reading.
    bool ShouldScrollToBottom = true;

    // The field is emptied when `sendMessage` says yes.
    void Setup(std::function<bool(const std::string&)> sendMessage,
               std::function<void(metagame::ChatMessagePtr)> messageClicked, std::function<void()> retryConnection);
    void UpdateChatStatus(ChatStatus status, const std::string& lockedMessage = {});
    void UpdateEntireContent(const std::vector<ChatEntry>& messages);

    void SendMessage();
    void JumpToBottom();
    void OnRetryConnection();
    void OnKeyboard(KeyboardStatus status);
    void OnMessageClicked(int index);
    void UpdateScrollIndicator();

    void OnCreated() override;
    void OnLateUpdate() override;

private:
    int CellCount(ListView&) override { return static_cast<int>(content_.size()); }
    float CellLength(ListView&, int index) override;
    Node& CellAt(ListView& list, int index) override;
    float MeasureEntry(const ChatEntry& entry);
    void RecalculateItems();
    void ShowState();
    bool IsNearBottom() const;

    std::function<bool(const std::string&)> sendMessage_;
    std::function<void(metagame::ChatMessagePtr)> messageClicked_;
    std::function<void()> retryConnection_;
    std::vector<ChatEntry> content_;
    std::map<metagame::ChatMessagePtr, float> heights_;  // measured once
    std::map<std::string, Ref<Node>> samples_;           // a hidden cell of each kind, to measure with
    ChatStatus status_ = ChatStatus::Disabled;
    std::string lockedMessage_;
    int newMessagesCount_ = 0;
    float listHeight_ = 0;
    bool sendingMessage_ = false, wasNearBottom_ = true;
};

}  // namespace ui
