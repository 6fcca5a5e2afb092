/*
 * Declares the popup for the friends in one chapter, and its view. Setup is an override, so code
 * that knows the popup just by its base interface can fill it.
 */
#pragma once

#include "engine/ui/label.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/campaign/map/world_map_view_controller.h"

namespace ui {

class ScrollerGrid;
class StateView;

// The nodes that Setup fills: the heading, the rows and the state shown for an empty list.
class FriendsListPopupView final : public CanvasView {
public:
    Ref<Label> chapterLabel;
    Ref<ScrollerGrid> scroller;
    Ref<StateView> state;
};

// The friends who are in one chapter of the campaign.
class FriendsListPopupViewController final : public ViewControllerOf<FriendsListPopupView>,
                                             public IChapterFriendsPopup {
public:
    using ViewControllerOf::ViewControllerOf;

    void Setup(int chapter, const metagame::FriendList& friendsProgress) override;
};

}  // namespace ui
