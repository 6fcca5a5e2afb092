/*
 * Computes the place and size of an interface element from its parent's rectangle, its anchors,
 * pivot and size delta. The setters work out new values and pass them to Set, which stores them
 * and calls Refresh. Refresh moves the node and, when the size has changed, goes on to the child
 * rectangles and then tells the node's widgets. Other code may move the node directly, so the
 * anchored position is read through AnchoredPosition before anything is recomputed.
 */
#include "engine/ui/rect_transform.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/layout_queue.h"
#include "engine/ui/ui.h"
#include "engine/ui/widget.h"

namespace engine {

RectTransform* RectTransform::Find(const Node& node) {
    for (const auto& component : node.Components()) {
        // The cast is unchecked: it relies on the Box kind being given to no other component
        // class.
        if (IsUiKind(*component, UiKind::Box)) return static_cast<RectTransform*>(component.get());
    }
    return nullptr;
}

RectTransform& RectTransform::Of(Node& node) {
    if (RectTransform* found = Find(node)) return *found;
    auto& added = node.Add<RectTransform>();
    added.Refresh();
    return added;
}

void RectTransform::Set(Vec2 anchorMin, Vec2 anchorMax, Vec2 pivot, Vec2 anchored, Vec2 sizeDelta) {
    anchorMin_ = anchorMin;
    anchorMax_ = anchorMax;
    const bool pivotMoved = pivot != pivot_;
    pivot_ = pivot;
    sizeDelta_ = sizeDelta;
    anchored_ = anchored;
    // Makes AnchoredPosition, called first in Refresh, return the value just stored. Otherwise a
    // node moved by others would have its old place read back over the new one.
    placed_ = Owner().Position().Xy();
    // Refresh reaches the children itself when the size changes, so the loop below is needed only
    // for a moved pivot at an equal size.
    const Vec2 oldSize = size_;
    Refresh();
    // The children count from the pivot.
    if (pivotMoved && size_ == oldSize) {
        for (std::size_t i = 0; i < Owner().ChildCount(); ++i) {
            if (RectTransform* child = Find(Owner().Child(i))) child->Refresh();
        }
    }
}

void RectTransform::Refresh() {
    Node& node = Owner();
    // Must come before reference_ and placed_ change, as it measures a foreign move against the
    // old ones.
    anchored_ = AnchoredPosition();
    const RectTransform* parent = node.Parent() ? Find(*node.Parent()) : nullptr;
    const Rect outer = parent ? parent->Area() : Rect{};
    // With a parent 200 wide, anchors at 0.25 and 0.75 and a delta of 20, the width is 100 + 20 =
    // 120. A pivot of 0.5 then counts from 100 past the parent's left edge.
    const Vec2 size = outer.Size() * (anchorMax_ - anchorMin_) + sizeDelta_;
    reference_ = outer.Min() + outer.Size() * (anchorMin_ + (anchorMax_ - anchorMin_) * pivot_);
    placed_ = reference_ + anchored_;
    node.SetPosition(Vec3(placed_, node.Position().z));
    // Children depend on this size and pivot, not on the node's position, so a mere move ends
    // here.
    if (size == size_) return;
    size_ = size;
    ++sizeRevision_;
    for (std::size_t i = 0; i < node.ChildCount(); ++i) {
        if (RectTransform* child = Find(node.Child(i))) child->Refresh();
    }
    for (std::size_t i = 0; i < node.Components().size(); ++i) {
        if (Widget* widget = Widget::From(*node.Components()[i])) widget->OnResized();
    }
}

Vec2 RectTransform::AnchoredPosition() const {
    const Vec2 position = Owner().Position().Xy();
    // The exact comparison works because Refresh gave the node this very value; any difference
    // means that something else moved it.
    return position == placed_ ? anchored_ : position - reference_;
}

void RectTransform::SetAnchors(Vec2 min, Vec2 max) {
    Set(min, max, pivot_, AnchoredPosition(), sizeDelta_);
}

void RectTransform::SetPivot(Vec2 pivot) {
    // The anchored position is kept, so the rectangle itself may shift. With both anchors at one
    // point and a width of 100, going from pivot 0.5 to 0 moves it 50 to the right.
    Set(anchorMin_, anchorMax_, pivot, AnchoredPosition(), sizeDelta_);
}

void RectTransform::SetAnchoredPosition(Vec2 position) {
    Set(anchorMin_, anchorMax_, pivot_, position, sizeDelta_);
}

void RectTransform::SetOffsets(Vec2 min, Vec2 max) {
    Set(anchorMin_, anchorMax_, pivot_, min + (max - min) * pivot_, max - min);
}

void RectTransform::FillParent() {
    Set({0, 0}, {1, 1}, pivot_, {}, {});
}

void RectTransform::FillAlong(Axis axis, float before, float after) {
    // y grows upwards, so vertically the distance before, at the top, belongs to the high end.
    const float low = axis == Axis::Horizontal ? before : after;
    const float high = axis == Axis::Horizontal ? after : before;
    Vec2 min = anchorMin_, max = anchorMax_, position = AnchoredPosition(), delta = sizeDelta_;
    Along(min, axis) = 0;
    Along(max, axis) = 1;
    Along(delta, axis) = -low - high;
    // Distances of 10 at the left and 30 at the right with pivot 0.5 give a position of -10 and a
    // delta of -40.
    Along(position, axis) = Lerp(low, -high, Along(pivot_, axis));
    Set(min, max, pivot_, position, delta);
}

void RectTransform::Pin(Anchor anchor, Vec2 position) {
    const Vec2 point = AnchorPoint(anchor);
    // With the anchors together the delta is the whole size, so passing size_ keeps the current
    // one even if the rectangle stretched before.
    Set(point, point, point, position, size_);
}

void RectTransform::SetSize(Vec2 size) {
    for (const Axis axis : Axes) SetSize(axis, Along(size, axis));
}

void RectTransform::SetSize(Axis axis, float size) {
    // Comes before the early return: being given the size it already has also stops it from
    // following its content.
    followsContent_[static_cast<int>(axis)] = false;
    if (Along(size_, axis) == size) return;
    Resize(axis, size);
    LayoutQueue::Mark(Owner());
}

void RectTransform::Resize(Axis axis, float size) {
    Vec2 delta = sizeDelta_;
    // Only the difference goes into the delta, since the anchors' share stays. At size 120 with
    // delta 20, asking for 150 gives delta 50.
    Along(delta, axis) += size - Along(size_, axis);
    Set(anchorMin_, anchorMax_, pivot_, AnchoredPosition(), delta);
}

void RectTransform::FollowContent(Axis axis, bool follow) {
    followsContent_[static_cast<int>(axis)] = follow;
    LayoutQueue::Mark(Owner());
}

void RectTransform::PlaceAlong(Axis axis, float inset, float size) {
    const bool horizontal = axis == Axis::Horizontal;
    Vec2 min = anchorMin_, max = anchorMax_, position = AnchoredPosition(), delta = sizeDelta_;
    Along(min, axis) = Along(max, axis) = horizontal ? 0.0f : 1.0f;
    Along(delta, axis) = size;
    // Vertically, an inset of 10, a size of 40 and a pivot of 0.25 give -10 - 30 = -40, counted
    // down from the top edge.
    Along(position, axis) = horizontal ? inset + pivot_.x * size : -inset - (1 - pivot_.y) * size;
    Set(min, max, pivot_, position, delta);
}

std::array<Vec3, 4> RectTransform::WorldCorners() const {
    const Rect area = Area();
    const Transform& world = Owner().World();
    return {world.Point(Vec3(area.Min())), world.Point({area.x, area.Max().y}), world.Point(Vec3(area.Max())),
            world.Point({area.Max().x, area.y})};
}

Rect RectTransform::WorldBounds() const {
    const auto corners = WorldCorners();
    const auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
    const auto [bottom, top] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
    return {left, bottom, right - left, top - bottom};
}

Rect RectTransform::PixelAlignedArea() const {
    const Rect area = Area();
    if (!Ui::Exists()) return area;
    const Transform& world = Owner().World();
    // A turned rectangle has no edges to align.
    if (world.xAxis.y != 0 || world.yAxis.x != 0 || world.xAxis.x == 0 || world.yAxis.y == 0) return area;
    // Each corner is rounded on its own, so the size may change too: edges at pixels 10.4 and 20.6
    // become 10 and 21.
    const auto align = [&world, &ui = Ui::Current()](Vec2 corner) {
        const Vec2 pixel = ui.ToScreen(world.Point(Vec3(corner)).Xy());
        return Vec2(world.Inverse().Point(Vec3(ui.FromScreen({std::round(pixel.x), std::round(pixel.y)}))).Xy());
    };
    const Vec2 min = align(area.Min());
    const Vec2 max = align(area.Max());
    return {min.x, min.y, max.x - min.x, max.y - min.y};
}

std::optional<Vec2> RectTransform::ToOwnSpace(Vec2 worldPoint) const {
    const Transform& world = Owner().World();
    const Vec2 x = world.xAxis.Xy(), y = world.yAxis.Xy(), way = worldPoint - world.position.Xy();
    // The determinant of the two axes; 0 means they lie on one line and the point can't be solved
    // for. With axes (2, 0) and (0, 4), a way of (6, 8) gives (24, 16) / 8 = (3, 2).
    const float area = x.x * y.y - x.y * y.x;
    if (area == 0) return std::nullopt;
    return Vec2{way.x * y.y - way.y * y.x, way.y * x.x - way.x * x.y} / area;
}

bool RectTransform::Contains(Vec2 worldPoint) const {
    const std::optional<Vec2> point = ToOwnSpace(worldPoint);
    return point && Area().Contains(*point);
}

void RectTransform::OnEnabled() {
    LayoutQueue::Mark(Owner());
}

void RectTransform::OnDisabled() {
    // Here the parent is queued instead of the element itself; without a parent nothing is.
    if (Owner().Parent()) LayoutQueue::Mark(*Owner().Parent());
}

void RectTransform::OnPlaced() {
    Refresh();
    LayoutQueue::Mark(Owner());
}

}  // namespace engine
