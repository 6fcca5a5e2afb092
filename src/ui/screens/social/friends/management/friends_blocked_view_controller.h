/*
 * Declares the tab of blocked players and its view. The controller holds no list of its own: Draw
 * reads the friends cache each time, and Unblock changes the status there.
 */
#pragma once

#include <string>

#include "engine/ui/label.h"
#include "metagame/social/friends/friends.h"
#include "ui/framework/tab_view_controller.h"

namespace ui {

class FriendsList;

class FriendsBlockedView final : public CanvasView {
public:
    Ref<Label> blockedCountLabel;
    Ref<FriendsList> list;
};

// Those whom the player doesn't want to hear from.
class FriendsBlockedViewController final : public TabViewController<FriendsBlockedView> {
public:
    FriendsBlockedViewController(FriendsBlockedView& view, UIContext& context);

    std::string Name() const override;

private:
    void Draw();
    Task<> Unblock(std::string playerId);
};

}  // namespace ui
