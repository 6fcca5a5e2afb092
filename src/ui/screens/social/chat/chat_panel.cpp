/*
 * Keeps a chat view in step with the feature flags, the connection and the room that the owner
 * names. Presenting, changes of the cache and retries all lead to UpdateChat, which draws the room
 * or a status and reports the result through Updated. ShowRoom marks a room as being read, and
 * StopReading takes that back when another room is shown or the screen is dismissed. The room is
 * kept by name and looked up for each use.
 */
#include "ui/screens/social/chat/chat_panel.h"

#include <algorithm>
#include <utility>

#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/heroes/deck/deck.h"
#include "metagame/social/chat/chat_room_wrapper.h"
#include "metagame/social/chat/metagame_chat_cache.h"
#include "metagame/social/chat/metagame_chat_client.h"
#include "metagame/social/chat/metagame_chat_config.h"
#include "ui/framework/screen.h"
#include "ui/screens/social/chat/chat_scroll_view.h"
#include "ui/screens/social/screens.h"

namespace ui {

using metagame::ChatRoomWrapper;

namespace {

constexpr int MostChatRetries = 5;
constexpr int LongestChatRetryPause = 3;  // seconds; each attempt waits one more than the last
constexpr double ChatRest = 60;           // seconds after the last attempt, until there are as many again

}  // namespace

ChatPanel::ChatPanel(UIContext& context, ChatScrollView& view, FindRoom findRoom)
    : ViewControllerComponent(context), view_(&view), findRoom_(std::move(findRoom)) {}

void ChatPanel::OnAdded(Controller& owner) {
    ViewControllerComponent::OnAdded(owner);
    // The view goes with the owner, and so with this part.
    view_->Setup([this](const std::string& text) { return SendMessage(text); },
                 [this](metagame::ChatMessagePtr message) { OnMessageClicked(std::move(message)).Forget(); },
                 [this] { RetryUpdate().Forget(); });
    AddCacheObserverCallback(Provider().ChatCache(), &ChatPanel::UpdateChat);
}

void ChatPanel::PresentImplementation() {
    ViewControllerComponent::PresentImplementation();
    // The player may have unlocked it since the log-in.
    if (Provider().ChatClient().WasLocked()) Provider().ChatClient().AuthenticateChat();
    UpdateChat();
}

void ChatPanel::DismissImplementation() {
    ViewControllerComponent::DismissImplementation();
    StopReading();
}

void ChatPanel::UpdateChat() {
    // Drawing calls into the room, and listeners of Updated may call back here. While the lock is
    // held, such a nested call does nothing instead of recursing.
    if (const auto updating = updating_.LockIfAvailable()) Updated.Raise(Draw());
}

ChatRoomWrapper* ChatPanel::Draw() {
    const metagame::MetagameChatClient& client = Provider().ChatClient();
    // The first obstacle decides the status: the flag, then the configuration, then the
    // connection. findRoom_ is asked only when connected, and a connection without a room ends in
    // the last branch too.
    if (std::string lockedMessage; !Provider().FeatureFlagCache().IsChatGlobalEnabled(lockedMessage)) {
        view_->UpdateChatStatus(ChatStatus::Locked, lockedMessage);
    } else if (!Provider().ConfigCache().ChatConfig().Enabled) {
        view_->UpdateChatStatus(ChatStatus::Disabled);
    } else if (ChatRoomWrapper* room = client.IsConnected() ? findRoom_() : nullptr) {
        ShowRoom(*room);
        return room;
    } else {
        // During the pause of RetryUpdate the client need not be connecting yet, but the player
        // should see that an attempt is under way.
        view_->UpdateChatStatus(client.IsConnecting() || pausing_.IsLocked() ? ChatStatus::Reconnecting
                                                                             : ChatStatus::Disconnected);
    }
    return nullptr;
}

void ChatPanel::ShowRoom(ChatRoomWrapper& room) {
    if (room.Name() != shownRoom_) {
        // Before the new name is stored, because StopReading finds the old room by shownRoom_.
        StopReading();
        shownRoom_ = room.Name();
        view_->ShouldScrollToBottom = true;
    }
    // Each time: a room of the same name may have been joined anew.
    room.SetReading(true);
    // Marked as read once when reading begins, not at every redraw. StopReading resets the flag,
    // so another room gets its turn.
    if (!std::exchange(isReading_, true)) room.MarkAsRead();
    view_->UpdateChatStatus(ChatStatus::Connected);
    view_->UpdateEntireContent(room.Messages());
    // Reaching a room gives the player the full number of attempts again.
    retryAttempts_ = 0;
}

void ChatPanel::StopReading() {
    if (!std::exchange(isReading_, false)) return;
    // The room may have left the cache in the meantime.
    if (ChatRoomWrapper* room = Provider().ChatCache().FindRoom(shownRoom_)) room->SetReading(false);
}

bool ChatPanel::SendMessage(const std::string& text) {
    // The room on the screen, not the answer of findRoom_, which may have changed since the last
    // drawing.
    ChatRoomWrapper* room = Provider().ChatCache().FindRoom(shownRoom_);
    if (room && room->SendMessage(text)) return true;
    Tips().ShowAlertMessageTip(foundation::Localize("chat_connection_failed"));
    return false;
}

Task<> ChatPanel::OnMessageClicked(metagame::ChatMessagePtr message) {
    if (!message || message->playerId.empty()) co_return;
    // A player ID needs a colon; without one no profile is opened.
    if (message->playerId.find(':') == std::string::npos)
        co_return engine::LogWarning("Bad player ID format: {}", message->playerId);
    ScreenPtr<> profile;
    // Busy only until the popup is up, so that the player can use it. `profile` is declared
    // outside because the wait for its dismissal comes after this block.
    if (const auto busy = BeBusy()) {
        const std::string deckKey(metagame::GetDeckKey(battle::MatchType::Campaign));
        const auto made = CreatePlayerProfilePopupViewController(Factory(), message->GetPlayerId(), deckKey);
        profile = co_await made;
        co_await PresentStackPopup(profile);
    } else {
        co_return;
    }
    // The player may block the sender there.
    co_await profile->WaitDismiss(DismissCancellationToken());
    UpdateChat();
}

Task<> ChatPanel::RetryUpdate() {
    const double now = engine::FrameLoop::Current().RealTime();
    // Counted from the last real attempt, as refused presses don't set triedAt_. After five
    // attempts, a press 30 seconds later only shows the tip, and one after 61 seconds starts from
    // zero.
    if (now - triedAt_ > ChatRest) retryAttempts_ = 0;
    if (retryAttempts_ >= MostChatRetries)
        co_return Tips().ShowAlertMessageTip(foundation::Localize("chat_connection_failed"));
    // A second press during the pause ends in the other branch and uses up no attempt.
    if (const auto pausing = pausing_.LockIfAvailable()) {
        triedAt_ = now;
        view_->ShouldScrollToBottom = true;
        // Drawn while pausing_ is locked, so that the status is already Reconnecting if there is
        // no connection.
        UpdateChat();
        // The count is raised after its use, so five attempts in a row wait 0, 1, 2, 3 and 3
        // seconds.
        co_await Delay(std::min(retryAttempts_++, LongestChatRetryPause), DismissCancellationToken());
    } else {
        co_return;
    }
    // The lock is released by now, and the status depends on the client's own state again.
    Provider().ChatClient().AuthenticateChat();
}

}  // namespace ui
