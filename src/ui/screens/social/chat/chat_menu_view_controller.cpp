/*
 * Shows one chat room in a tab of the hub, with a list to choose another. The controller remembers
 * the chosen room by name, and the panel asks it for the room whenever it draws. A choice travels
 * from the cell's click through SelectRoom to the panel's UpdateChat, whose Updated event comes
 * back to DrawRooms for the title, the icon and the list. The view handles opening the list and
 * shrinking the scene by itself.
 */
#include "ui/screens/social/chat/chat_menu_view_controller.h"

#include "engine/motion/node_tweens.h"
#include "engine/ui/list_view.h"
#include "foundation/audio/audio_manager.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/social/chat/chat_room_wrapper.h"
#include "metagame/social/chat/metagame_chat_cache.h"
#include "ui/components/layout/safe_area_utils.h"
#include "ui/components/tabs/tab_bar_view.h"
#include "ui/framework/screen.h"
#include "ui/screens/hub/point_at_tab.h"
#include "ui/screens/social/chat/chat_panel.h"
#include "ui/screens/social/chat/chat_room.h"
#include "ui/screens/social/chat/chat_scroll_view.h"
#include "ui/screens/social/screens.h"

namespace ui {

ELEMENT(ChatMenuView, CanvasView, chatScrollView, scene, roomNameLabel, roomIcon, chatRoomsScroller, chatRoomMenuButton,
        chatAreaButton, chevron, ToggleChatRooms, CloseChatRooms)
SCREEN(ChatMenuViewController, "ChatMenuView")

void ChatMenuView::OnCreated() {
    CanvasView::OnCreated();
    // Taken before OnUpdate can shrink the box, since this is the height it returns to.
    sceneHeight_ = SceneBox().Size().y;
}

// The scene gives its room to the messages while a keyboard takes theirs.
void ChatMenuView::OnUpdate() {
    constexpr float roomForTitle = 76;
    const float height = KeyboardAreaUtils::GetScreenKeyboardHeight() > 0 ? roomForTitle : sceneHeight_;
    // Runs at every update, so the size is written only when it differs.
    if (SceneBox().Size().y != height) SceneBox().SetSize(Axis::Vertical, height);
}

RectTransform& ChatMenuView::SceneBox() const {
    // The parent of the picture is resized, not the picture, so the view file must give the scene
    // a parent with a RectTransform.
    return *RectTransform::Find(*scene->Owner().Parent());
}

void ChatMenuView::SetRoomsVisible(bool visible) {
    chatRoomMenuButton->SetVisible(visible);
    // With the menu button hidden, an open list would have lost the button that toggles it.
    if (!visible) CloseChatRooms();
}

void ChatMenuView::ShowRooms(bool show) {
    // Without this, a repeated call would start the chevron's turn again.
    if (show == ShowingRooms()) return;
    chatAreaButton->SetVisible(show);
    chatScrollView->SetVisible(!show);
    RotateTo(*chevron, {0, 0, show ? 180.0f : 0.0f}, 0.2f);
}

ChatMenuViewController::ChatMenuViewController(ChatMenuView& view, UIContext& context)
    : TabViewController(view, context),
      panel_(AddComponent<ChatPanel>(context, *view.chatScrollView, [this] { return FindChosenRoom(); })) {
    // The panel raises this after each drawing, with null when it shows no room.
    Listen(panel_.Updated, &ChatMenuViewController::DrawRooms);
    Listen(view_->chatRoomsScroller->OnCellClick(), &ChatMenuViewController::SelectRoom);
}

std::string ChatMenuViewController::Name() const {
    return foundation::Localize("tab_chat");
}

std::optional<std::uint32_t> ChatMenuViewController::Audio() const {
    return foundation::EVENTS::PLAY_SFX_BTN_MENU_STARS;
}

bool ChatMenuViewController::HandleBackButton() {
    // The first press closes the list and counts as handled. With the list closed, the press is
    // left to the caller.
    if (!view_->ShowingRooms()) return false;
    view_->CloseChatRooms();
    return true;
}

void ChatMenuViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    std::string lockedMessage;
    // The check takes lockedMessage by reference, so it has to come before PointAtTab, which
    // passes the text on.
    if (step != OnboardingStep::ChatScreenLocked || Provider().FeatureFlagCache().IsChatScreenEnabled(lockedMessage))
        return;
    PointAtTab(*this, guide, "tab_campaign", lockedMessage, "Locked");
}

void ChatMenuViewController::PresentImplementation() {
    if (auto* audio = foundation::AudioManager::Instance()) audio->PlayCampaignMusic();
    // A visit while the global chat is off doesn't count as having seen it.
    if (Provider().FeatureFlagCache().IsChatGlobalEnabled())
        Provider().LocalPersistence().SetViewSeen("ChatMenuView", true);
}

// The first stands in for one that the player has lost.
metagame::ChatRoomWrapper* ChatMenuViewController::FindChosenRoom() const {
    const metagame::MetagameChatCache& cache = Provider().ChatCache();
    // chosenRoom_ is kept even when its room is not found, so the choice holds again once the room
    // is back.
    if (auto* chosen = cache.FindRoom(chosenRoom_)) return chosen;
    return cache.ChatRooms().empty() ? nullptr : cache.ChatRooms().front().get();
}

void ChatMenuViewController::DrawRooms(metagame::ChatRoomWrapper* shown) {
    view_->SetRoomsVisible(shown != nullptr);
    if (!shown) return view_->chatRoomsScroller->Clear();
    view_->roomNameLabel->SetPlayerText(shown->LocalizedName());
    view_->roomIcon->SetSpriteKey(ChatRoom::IconOf(*shown));
    view_->chatRoomsScroller->Show<ChatRoom>(Provider().ChatCache().ChatRooms().size(),
                                             [this](ChatRoom& cell, std::size_t index) {
                                                 // Fetched anew for each cell, as the rooms may have
                                                 // changed since the count was given. The check of
                                                 // the index covers a list that has become shorter.
                                                 const auto& rooms = Provider().ChatCache().ChatRooms();
                                                 if (index < rooms.size())
                                                     cell.Setup(*rooms[index], rooms[index].get() == FindChosenRoom());
                                             });
}

void ChatMenuViewController::SelectRoom(int index) {
    const auto& rooms = Provider().ChatCache().ChatRooms();
    // Clicking the room that is shown already does nothing, and the list stays open.
    if (index < 0 || index >= std::ssize(rooms) || rooms[index].get() == FindChosenRoom()) return;
    // Must be set before UpdateChat, which asks FindChosenRoom for the room to show.
    chosenRoom_ = rooms[index]->Name();
    view_->CloseChatRooms();
    panel_.UpdateChat();
}

}  // namespace ui
