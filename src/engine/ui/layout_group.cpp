/*
 * Measures a group's children and places them, one axis at a time, in a line or in a grid. Measure
 * takes the bare size from the derived class and adds the padding; Arrange shares out the box's
 * room and puts the children in their places through PlaceAlong. Both go through Children, which
 * gathers those that take part. A grid's rows depend on the box's width, so the horizontal axis
 * has to be settled before the vertical one.
 */
#include "engine/ui/layout_group.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr Axis Other(Axis axis) {
    return axis == Axis::Horizontal ? Axis::Vertical : Axis::Horizontal;
}

}  // namespace

// Refills one shared vector and returns a reference to it, so a list from an earlier call changes
// with the next. Inactive and dying nodes, and those that ignore the layout, are left out.
std::vector<RectTransform*>& LayoutGroup::Children() {
    children_.clear();
    for (std::size_t i = 0; i < Owner().ChildCount(); ++i) {
        const Node& child = Owner().Child(i);
        if (!child.Active() || child.IsDying()) continue;
        RectTransform* box = RectTransform::Find(child);
        const auto* element = child.Get<LayoutElement>();
        if (box && !(element && element->IgnoresLayout())) children_.push_back(box);
    }
    return children_;
}

LayoutSize LayoutGroup::Measure(Axis axis) {
    // This must come first: it calls Children, and the test for emptiness below reads the list
    // which that leaves behind.
    LayoutSize size = MeasureChildren(axis);
    // Padding is room around something: an empty group closes the gap that it would leave.
    if (children_.empty()) return size;
    size.min += padding_.Sum(axis);
    size.preferred += padding_.Sum(axis);
    return size;
}

float LayoutGroup::Start(Axis axis, float size) const {
    const float spare = Along(Box().Size(), axis) - padding_.Sum(axis) - size;
    const Vec2 point = AnchorPoint(align_);
    // Places count from the top but the anchor's y from the bottom, hence 1 - y. In a box 200 wide
    // with 10 of padding on both sides, something 100 wide has 80 to spare and, centred, begins at
    // 10 + 40 = 50.
    return padding_.Before(axis) + spare * (axis == Axis::Horizontal ? point.x : 1 - point.y);
}

LayoutSize LineLayout::MeasureChildren(Axis axis) {
    LayoutSize sum{0, 0, 0};
    const auto& children = Children();
    for (const RectTransform* child : children) {
        const LayoutSize& size = child->Request(axis);
        // Along the line the sizes add up; across it the largest child decides.
        if (axis == line_) {
            sum.min += size.min;
            sum.preferred += size.preferred;
            sum.flexible += size.flexible;
        } else {
            sum.min = std::max(sum.min, size.min);
            sum.preferred = std::max(sum.preferred, size.preferred);
            sum.flexible = std::max(sum.flexible, size.flexible);
        }
    }
    // Without the test for emptiness, the unsigned size() - 1 would wrap round to a huge number.
    if (axis == line_ && !children.empty()) {
        const float gaps = spacing_ * static_cast<float>(children.size() - 1);
        sum.min += gaps;
        sum.preferred += gaps;
    }
    return sum;
}

void LineLayout::Arrange(Axis axis) {
    if (axis == line_)
        ArrangeAlong();
    else
        ArrangeAcross();
}

void LineLayout::ArrangeAlong() {
    // Taken without padding, as room has already lost it.
    const LayoutSize needed = MeasureChildren(line_);
    const float room = Along(Box().Size(), line_) - GetPadding().Sum(line_);
    const float spare = room - needed.preferred;
    // From 0, everybody at the smallest size, to 1, everybody at the wanted one.
    const float comfort = spare >= 0 ? 1
                          : needed.preferred <= needed.min
                              ? 0
                              : std::max(0.0f, (room - needed.min) / (needed.preferred - needed.min));
    const float perShare = spare > 0 && needed.flexible > 0 ? spare / needed.flexible : 0;
    // Growing children use up the spare room, so the line begins right after the padding.
    // Otherwise it is aligned by the length it will really have: the preferred one, the room if
    // squeezed, or the minimum if even that doesn't fit.
    float place = perShare > 0 ? GetPadding().Before(line_)
                               : Start(line_, std::min(needed.preferred, std::max(room, needed.min)));
    for (RectTransform* child : Children()) {
        const LayoutSize& wish = child->Request(line_);
        const float size = Lerp(wish.min, wish.preferred, comfort) + wish.flexible * perShare;
        child->PlaceAlong(line_, place, size);
        place += size + spacing_;
    }
}

void LineLayout::ArrangeAcross() {
    const Axis axis = Other(line_);
    const float room = Along(Box().Size(), axis) - GetPadding().Sum(axis);
    for (RectTransform* child : Children()) {
        const LayoutSize& wish = child->Request(axis);
        const bool fills = wish.flexible > 0 || (stretch_ && child->FollowsContent(axis));
        // A child that doesn't fill stays between its own limits: with 20 to 60 it gets 60 in a
        // room of 100, 40 in one of 40, and 20 in one of 10.
        const float size = fills ? std::max(room, wish.min) : std::clamp(room, wish.min, wish.preferred);
        child->PlaceAlong(axis, Start(axis, size), size);
    }
}

int Grid::ColumnsAt(float width, int count) const {
    if (columns_ > 0) return columns_;
    const float step = cellSize_.x + spacing_.x;
    // The last cell has no gap after it, so one gap is added to the room: three cells of 100 with
    // gaps of 10 need 320, and 330 / 110 = 3.
    const float room = width - GetPadding().Sum(Axis::Horizontal) + spacing_.x;
    // A cell that fits exactly must not fall victim to rounding.
    return std::clamp(step > 0 ? static_cast<int>(std::floor(room / step + 0.001f)) : count, 1, std::max(count, 1));
}

LayoutSize Grid::MeasureChildren(Axis axis) {
    const int count = static_cast<int>(Children().size());
    const auto extent = [&](int cells) {
        return cells > 0 ? static_cast<float>(cells) * (Along(cellSize_, axis) + Along(spacing_, axis)) -
                               Along(spacing_, axis)
                         : 0;
    };
    if (axis == Axis::Horizontal) {
        const int wanted = columns_ > 0 ? std::min(columns_, count) : count;
        // With free columns the grid can shrink to one cell's width but would like a single row; a
        // fixed number makes both sizes the same.
        return {extent(columns_ > 0 ? wanted : std::min(count, 1)), extent(wanted), 0};
    }
    const int columns = ColumnsAt(Box().Width(), count);
    // Rounds up to whole rows: 7 cells in 3 columns give (7 + 2) / 3 = 3.
    const float height = extent((count + columns - 1) / columns);
    return {height, height, 0};
}

void Grid::Arrange(Axis axis) {
    const auto& children = Children();
    const int count = static_cast<int>(children.size());
    const int columns = ColumnsAt(Box().Width(), count);
    // With fewer children than columns, the row is aligned by the cells it holds, not by empty
    // ones.
    const int cells = axis == Axis::Horizontal ? std::min(columns, count) : (count + columns - 1) / columns;
    const float step = Along(cellSize_, axis) + Along(spacing_, axis);
    const float start = Start(axis, static_cast<float>(cells) * step - Along(spacing_, axis));
    for (int i = 0; i < count; ++i) {
        // Fills row by row: in 3 columns, child 4 stands in column 1 of row 1, counted from 0.
        const int cell = axis == Axis::Horizontal ? i % columns : i / columns;
        children[static_cast<std::size_t>(i)]->PlaceAlong(axis, start + static_cast<float>(cell) * step,
                                                          Along(cellSize_, axis));
    }
}

}  // namespace engine
