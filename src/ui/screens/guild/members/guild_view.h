/*
 * Holds the parts of the guild's page and turns a pick in the sort options into an event with the
 * picked option's number, leaving the sorting to whoever listens. The management area is shown and
 * hidden as one node.
 */
#pragma once

#include "engine/ui/button.h"
#include "ui/components/frames/frame.h"
#include "ui/components/input/list_sort_options.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/screens/guild/common/guild_page.h"

namespace ui {

class GuildView final : public GuildPageView {
public:
    Ref<ScrollerGrid> membersScroll;
    Ref<ListSortOptions> sortOptions;
    Ref<Node> manageArea, leaderActions;
    Ref<Frame> managePopup;
    Ref<Button> applicationsButton, announcementsButton, settingsButton, mailButton, searchGuildButton,
        leaveGuildButton;

    Event<int> SortByClicked;

    void ShowManageArea();
    void HideManageArea() { manageArea->SetActive(false); }
    void OnSortByClicked() { SortByClicked.Raise(sortOptions->ActiveOption()); }
};

}  // namespace ui
