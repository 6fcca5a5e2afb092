/*
 * Declares the tab of friendship requests and its view. The requests themselves live in the
 * friends cache, and the controller keeps no more than the ids of players whose answer is on its
 * way.
 */
#pragma once

#include <set>
#include <string>

#include "engine/ui/label.h"
#include "ui/framework/tab_view_controller.h"
#include "ui/screens/social/friends/ask_friends.h"

namespace ui {

class FriendsList;

class FriendsRequestsView final : public CanvasView {
public:
    Ref<Label> friendsCountLabel, requestsCountLabel;
    Ref<FriendsList> list;
    Ref<Button> ignoreAllButton, acceptAllButton;
};

// Those who have asked to be friends.
class FriendsRequestsViewController final : public TabViewController<FriendsRequestsView> {
public:
    FriendsRequestsViewController(FriendsRequestsView& view, UIContext& context);

    std::string Name() const override;

private:
    // Draws from the cache without asking the server.
    void FocusIn() override { UpdateScrollItems(); }

    void UpdateScrollItems();
    Task<> AnswerOne(metagame::FriendPtr player, bool accept);
    Task<> AnswerAll(bool accept);
    void Settle(const std::string& playerId, bool accepted);

    // An id is in here from the tap until the server's answer, which bars a second answer and
    // makes the row show as loading.
    std::set<std::string> answering_;
};

}  // namespace ui
