/*
 * Feeds a ListView as its own source: SetupNodes stores count and fill, then the list asks back
 * through CellLength and CellAt. The cell events bound in the constructor measure the first cell,
 * tidy those that leave and place those that arrive.
 */
#include "ui/components/lists/scroller_grid.h"

#include "engine/core/frame_loop.h"
#include "engine/motion/node_tweens.h"
#include "engine/views/element.h"
#include "ui/components/lists/list_row.h"

namespace ui {

ScrollerGrid::ScrollerGrid() {
    SetColumns(5);
    SetSpacing({20, 20});
    OnCellMade().Bind([this](Node& cell) {
        const RectTransform& box = RectTransform::Of(cell);
        // Below 0 means not measured yet, so the first cell decides. Anchors apart in x mean that
        // it stretches; the 0 makes GetCellHeight keep the drawn height.
        if (drawnWidth_ < 0) drawnWidth_ = box.AnchorMin().x == box.AnchorMax().x ? box.Width() : 0;
    });
    OnCellLeaves().Bind([](Node& cell) {
        // Tweens end before the scale is reset, or a pop-in cut short would go on shrinking or
        // growing the cell in its next use.
        KillTweens(cell);
        cell.SetScale({1, 1, 1});
        if (auto* row = cell.Get<ListRow>()) row->Recycle();
    });
    OnCellArrives().Bind([this](Node& cell) {
        const int index = IndexOf(cell);
        Centralize(cell, index);
        if (initialItemAnimation) PopIn(cell, index);
    });
}

void ScrollerGrid::OnCreated() {
    ListView::OnCreated();
    // A Setup made before creation has already decided about this node.
    if (empty && !fill_) empty->SetActive(false);
}

void ScrollerGrid::OnEnabled() {
    ListView::OnEnabled();
    FitToFewItems();
}

void ScrollerGrid::OnResized() {
    ListView::OnResized();
    FitToFewItems();
}

void ScrollerGrid::SetupNodes(int count, bool resetScroll, std::function<void(Node&, int)> fill) {
    // A list that showed nothing has no place to keep, so it starts over too.
    const bool fromStart = resetScroll || numberOfViews_ == 0;
    if (fromStart) setupTime_ = FrameLoop::Current().Time();
    numberOfViews_ = count;
    fill_ = std::move(fill);
    if (empty) empty->SetActive(count == 0);
    if (fromStart) {
        SetSource(this);
    } else {
        // With more or fewer rows the same part of the whole is another place.
        const float place = Position();
        ReloadInPlace();
        SetPosition(place);
    }
    FitToFewItems();
}

float ScrollerGrid::GetCellWidth() const {
    const auto columns = static_cast<float>(Columns());
    // A box 1000 wide without padding, with 5 columns and spacing 20, gives (1000 - 80) / 5 = 184.
    return (Box().Width() - GetPadding().Sum(Axis::Horizontal) - Spacing().x * (columns - 1)) / columns;
}

float ScrollerGrid::GetCellHeight(float width) {
    const float drawnHeight = OwnCellLength();
    if (heightAspectRatio <= 0 || drawnWidth_ <= 0 || width <= 0) return drawnHeight;
    // Drawn 200 by 100, in a column 300 wide with ratio 1, a cell becomes 100 * 300 / 200 = 150
    // high.
    return heightAspectRatio * drawnHeight * width / drawnWidth_;
}

float ScrollerGrid::CellLength(ListView&, int index) {
    if (lengthOf_) return lengthOf_(index);
    return ScrollsHorizontally() ? OwnCellLength() : GetCellHeight(GetCellWidth());
}

Node& ScrollerGrid::CellAt(ListView&, int index) {
    Node& cell = nameOf_ ? Take(nameOf_(index)) : Take();
    fill_(cell, index);
    return cell;
}

void ScrollerGrid::JumpToIndex(int index, JumpPlace place, float seconds, std::function<void()> jumpComplete) {
    // An empty handler becomes one that does nothing, so both ways below can use it untested.
    if (!jumpComplete) jumpComplete = [] {};
    if (seconds > 0) {
        GlideTo(index, seconds, place).Ease(Ease::OutCubic).OnComplete(std::move(jumpComplete));
    } else {
        JumpTo(index, place);
        jumpComplete();
    }
}

void ScrollerGrid::FitToFewItems() {
    if (fewItemDisableScrolling && content) SetCanDrag(Range() > 0);
    for (const Cell& cell : Cells()) Centralize(*cell.node, cell.index);
}

void ScrollerGrid::Centralize(Node& cell, int index) const {
    if (!centralizeSingleRow || numberOfViews_ >= Columns()) return;
    const float width = GetCellWidth();
    // Two cells in five columns shift by (5 - 2) / 2 = 1.5 and stand at columns 1.5 and 2.5,
    // around the middle one at 2.
    const float column = static_cast<float>(index) + static_cast<float>(Columns() - numberOfViews_) / 2;
    RectTransform::Of(cell).PlaceAlong(Axis::Horizontal, GetPadding().left + column * (width + Spacing().x), width);
}

void ScrollerGrid::PopIn(Node& cell, int index) const {
    constexpr float Duration = 0.15f, FirstDelay = 0.15f, DelayPerView = 0.015f;
    // Cells far down would wait for all those before them: a jump there shows them at once.
    if (Position() > 0) return;
    const auto passed = static_cast<float>(FrameLoop::Current().Time() - setupTime_);
    // Counted from the setup, not from the arrival: cell 10 is due after 0.3 s, so arriving at 0.1
    // s it waits 0.2 s. One that arrives past its time keeps its full size.
    const float delay = FirstDelay + DelayPerView * static_cast<float>(index) - passed;
    if (delay <= 0) return;
    cell.SetScale({0, 0, 1});
    ScaleTo(cell, 1, Duration).Ease(Ease::OutCirc).Delay(delay);
}

ELEMENT(ScrollerGrid, ListView, empty, heightAspectRatio, centralizeSingleRow, initialItemAnimation,
        fewItemDisableScrolling)

}  // namespace ui
