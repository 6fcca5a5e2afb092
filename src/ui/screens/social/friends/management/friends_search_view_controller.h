/*
 * Declares a tab made of a canvas view, which holds references to its nodes, and a controller that
 * counts, searches and adds through them.
 */
#pragma once

#include <set>
#include <string>

#include "engine/ui/label.h"
#include "metagame/social/friends/friends.h"
#include "ui/framework/tab_view_controller.h"

namespace ui {

// Named but not included, because the view holds both through Ref alone; a source that calls their
// members needs their own headers.
class FriendsList;
class SmartInputField;

class FriendsSearchView final : public CanvasView {
public:
    Ref<Label> friendsCountLabel, headingLabel;
    Ref<SmartInputField> input;
    Ref<Button> searchButton;
    Ref<FriendsList> list;
};

// Finds players by name or id, and suggests some while nothing is typed.
class FriendsSearchViewController final : public TabViewController<FriendsSearchView> {
public:
    FriendsSearchViewController(FriendsSearchView& view, UIContext& context);

    std::string Name() const override;

private:
    void PresentImplementation() override;
    void FocusIn() override;

    bool IsSearching() const;
    void UpdateCount();
    void FollowFriendships();
    void OnSearch();
    // The text comes by value, since a coroutine that kept a reference could outlive the caller's
    // string once it suspends.
    Task<> FetchSearch(std::string text);
    Task<> Add(metagame::FriendPtr player);

    std::string lastSearch_;
    std::set<std::string> adding_;
};

}  // namespace ui
