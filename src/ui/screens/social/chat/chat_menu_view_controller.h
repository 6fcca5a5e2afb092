/*
 * Splits the chat tab into a view, which opens and closes the list of rooms and fits the scene to
 * the keyboard, and a controller, which knows the chosen room and draws what the panel reports.
 */
#pragma once

#include <string>

#include "engine/ui/button.h"
#include "ui/framework/tab_view_controller.h"
#include "ui/screens/onboarding/guide.h"

namespace engine {
class Label;
class ListView;
class Picture;
}  // namespace engine
namespace metagame {
class ChatRoomWrapper;
}

namespace ui {

class ChatPanel;
class ChatScrollView;

class ChatMenuView final : public CanvasView {
public:
    Ref<ChatScrollView> chatScrollView;
    Ref<Label> roomNameLabel;
    Ref<Picture> scene, roomIcon;
    Ref<ListView> chatRoomsScroller;
    Ref<Button> chatRoomMenuButton, chatAreaButton;
    Ref<Node> chevron;

    // The visibility of this button is the only record of whether the list is open. Change it
    // through ShowRooms alone, or the messages and the chevron fall out of step.
    bool ShowingRooms() const { return chatAreaButton->IsVisible(); }
    void ToggleChatRooms() { ShowRooms(!ShowingRooms()); }
    void CloseChatRooms() { ShowRooms(false); }
    void SetRoomsVisible(bool visible);

    void OnCreated() override;
    void OnUpdate() override;

private:
    void ShowRooms(bool show);
    RectTransform& SceneBox() const;

    // The height of the scene's box as laid out, restored when the keyboard is gone.
    float sceneHeight_ = 0;
};

// The hub's chat tab: one of the player's rooms, and the list to choose it from.
class ChatMenuViewController final : public TabViewController<ChatMenuView>, public IOnboardingViewController {
public:
    ChatMenuViewController(ChatMenuView& view, UIContext& context);

    std::string Name() const override;
    std::optional<std::uint32_t> Audio() const override;
    bool HandleBackButton() override;
    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

private:
    void PresentImplementation() override;
    void DismissImplementation() override { view_->CloseChatRooms(); }
    // Null only when the player has no rooms at all.
    metagame::ChatRoomWrapper* FindChosenRoom() const;
    void DrawRooms(metagame::ChatRoomWrapper* shown);
    void SelectRoom(int index);

    ChatPanel& panel_;
    // Empty until the first choice, and it may name a room that is gone. Hence a name and not a
    // pointer.
    std::string chosenRoom_;
};

}  // namespace ui
