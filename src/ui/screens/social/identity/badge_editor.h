#pragma once

#include "ui/components/club/club_badge.h"
#include "ui/components/lists/list_row.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/components/tabs/tab_bar_view.h"
#include "ui/screens/social/identity/badge_part_choice.h"

namespace ui {

// A shape, a pattern or a symbol to choose; or the dice.
class BadgeChoiceItem final : public Widget, public ListRow {
public:
    Ref<ClubBadge> sample;
    Ref<Button> selfButton;
    Ref<Node> selectedObj, randomObj;
};

// Builds a badge from three lists, and shows it as it is so far. <BadgeEditor id="editor" color="blue"/>
class BadgeEditor final : public Widget {
public:
    struct Parts {
        BadgePartChoice Shape, Pattern, Symbol;
    };

    Ref<ClubBadge> clubBadge;
    Ref<TabBarView> tabs;
    Ref<ScrollerGrid> scrollerGrid;

    void Setup(Parts parts);
    const Parts& Chosen() const { return parts_; }

    void OnTabSelected() { ShowOptionsToSelect(true); }

private:
    BadgePartChoice& ShownPart();
    void ShowOptionsToSelect(bool resetScroll);
    void Fill(BadgeChoiceItem& cell, int item);
    void Select(int item);
    void UpdateClubBadge();

    Parts parts_;
};

}  // namespace ui
