#pragma once

#include <functional>
#include <memory>
#include <string>

#include "ui/framework/view_controller_component.h"

namespace chat {
struct ChatMessage;
}
namespace metagame {
class ChatRoomWrapper;
}

namespace ui {

class ChatScrollView;

// A room of the chat as a part of a screen: shows it or why it can't, sends, retries, opens the profiles of senders,
// and has the room count as being read while the screen is presented. With <ChatScrollView id="chat"/> in the view:
//
//     AddComponent<ChatPanel>(Context(), *view_->chat, [this] { return Provider().ChatCache().FindGuildRoom(); });
class ChatPanel final : public ViewControllerComponent {
public:
    // Asked at every change, since rooms come and go. Null when there is none.
    using FindRoom = std::function<metagame::ChatRoomWrapper*()>;

    ChatPanel(UIContext& context, ChatScrollView& view, FindRoom findRoom);

    // Also for the owner, when `findRoom` has another answer.
    void UpdateChat();
    // One more attempt to connect, as by the button for it.
    Task<> RetryUpdate();
    // The room that is shown, or null when it shows none.
    Event<metagame::ChatRoomWrapper*> Updated;

    void OnAdded(Controller& owner) override;
    void PresentImplementation() override;
    void DismissImplementation() override;

private:
    metagame::ChatRoomWrapper* Draw();
    void ShowRoom(metagame::ChatRoomWrapper& room);
    void StopReading();
    bool SendMessage(const std::string& text);
    Task<> OnMessageClicked(std::shared_ptr<const chat::ChatMessage> message);

    Ref<ChatScrollView> view_;
    FindRoom findRoom_;
    std::string shownRoom_;
    bool isReading_ = false;
    Locker updating_, pausing_;
    int retryAttempts_ = 0;
    double triedAt_ = 0;
};

}  // namespace ui
