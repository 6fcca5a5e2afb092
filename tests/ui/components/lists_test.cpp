/*
 * Checks lists that reuse their cells, grids that scale their cells to the width, and the dots
 * that stand for pages. Each test sets a view up with a callback and then scrolls, resizes or
 * presses. What matters is what is left of the earlier state: old click handlers, an old cell
 * size, or dots that are no longer needed.
 */
#include "ui/components/club/player_row.h"
#include "ui/components/lists/indicators_panel.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/components/tiles_fixture.h"

namespace ui {
namespace {

TEST_F(Tiles, ARecycledRowCallsOnlyItsPresentUse) {
    auto& list = Make<ScrollerGrid>(R"(<RowList cell="PlayerRow"/>)");
    std::vector<int> clicks;
    CancellationToken first;
    list.Setup<PlayerRow>(500, [&](PlayerRow& row, int index) {
        row.Show({.Name = "Club " + std::to_string(index)});
        row.WhenClicked(row, [&clicks, index] { clicks.push_back(index); });
        // Keeps the token of the first use of this row, which has to be cancelled once the row
        // shows something else.
        if (index == 0) first = row.UseToken();
    });
    // Row 3 exists already but is still at scale 0, so the jump below interrupts the animation.
    EXPECT_EQ(list.GetView<PlayerRow>(3)->Owner().Scale().x, 0);
    // While the first rows are still popping in.
    list.JumpToIndex(300);
    host_.RunFrame();
    player_.Press("Club 302");
    // Exactly one click: a handler left from the row's earlier use would add a second index.
    EXPECT_THAT(clicks, ::testing::ElementsAre(302));
    EXPECT_TRUE(first.IsCancelled());
}

TEST_F(Tiles, CellsFollowTheWidthOfTheirGrid) {
    Write("Card", R"(<Node size="200 250"/>)");
    auto& grid = Make<ScrollerGrid>(
        R"(<ScrollerGrid cell="Card" size="980 500" centralizeSingleRow="true" fewItemDisableScrolling="true"/>)");
    const auto bounds = [&](int index) { return grid.GetView<RectTransform>(index)->WorldBounds(); };
    const auto fill = [&](std::size_t count) { grid.Setup<RectTransform>(count, [](RectTransform&, int) {}); };
    fill(3);
    // Cells of 200 by 250 shrink to nine tenths, both sides alike. The three form a single row, so
    // the middle one is centred.
    EXPECT_NEAR(bounds(1).width, 180, 0.01);
    EXPECT_NEAR(bounds(1).height, 225, 0.01);
    EXPECT_NEAR(bounds(1).Center().x, 0, 0.01);
    fill(10);
    EXPECT_NEAR(bounds(0).x, -490, 0.01);
    // Two rows of 225 fit into the height of 500. At full size, 250 each, they don't fit with a
    // gap between them, so the wider grid below can be dragged.
    EXPECT_FALSE(grid.CanDrag());
    grid.Box().SetSize({1080, 500});
    host_.RunFrame();
    EXPECT_NEAR(bounds(1).height, 250, 0.01);
    EXPECT_TRUE(grid.CanDrag());

    // Also when that changes while it is hidden.
    grid.SetVisible(false);
    grid.Box().SetSize({980, 500});
    grid.SetVisible(true);
    host_.RunFrame();
    EXPECT_NEAR(bounds(1).width, 180, 0.01);
    EXPECT_NEAR(bounds(1).height, 225, 0.01);
}

TEST_F(Tiles, DotsAskForOtherPagesOnly) {
    auto& dots = Make<IndicatorsPanel>("<IndicatorsPanel/>");
    std::vector<int> asked;
    dots.SetNumberOfActiveItems(5);
    // Leaves three of the five dots, with page 0 as the present one.
    dots.Setup(3, true, [&](int page) { asked.push_back(page); });
    host_.RunFrame();
    for (const char* dot : {"IndicatorsPanelItem[0]", "IndicatorsPanelItem[2]", "IndicatorsPanelItem[2]"})
        player_.Press(dot);
    // Dot 0 asks for nothing. Dot 2 asks both times, because a press doesn't move the present page
    // by itself; that is up to the callback.
    EXPECT_THAT(asked, ::testing::ElementsAre(2, 2));
    EXPECT_FALSE(player_.Sees("IndicatorsPanelItem[3]"));
}

}  // namespace
}  // namespace ui
