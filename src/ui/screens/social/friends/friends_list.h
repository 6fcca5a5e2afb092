#pragma once

#include <functional>

#include "metagame/social/friends/friends.h"
#include "ui/screens/social/friends/friends_item.h"

namespace ui {

class ScrollerGrid;
class StateView;

// Rows of players, or what stands in their place. <FriendsList id="list" emptyText="key"/>
class FriendsList final : public Widget {
public:
    using Fill = std::function<void(FriendsItem& item, const metagame::FriendPtr& player)>;

    Ref<ScrollerGrid> scroller;
    Ref<StateView> state;
    Ref<Node> players;

    void Show(metagame::FriendList shown, bool resetScroll, Fill fill);
    // The rows give way to the loading ball, and fade in again when it goes.
    void ShowLoading(bool show);
    // Fills the rows in sight again.
    void Refresh();
    const metagame::FriendList& Shown() const { return shown_; }

private:
    metagame::FriendList shown_;
};

}  // namespace ui
