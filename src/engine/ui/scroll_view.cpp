#include "engine/ui/scroll_view.h"

#include <algorithm>
#include <cmath>

#include "engine/core/frame_loop.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "engine/ui/ui.h"

namespace engine {

namespace {

// How much of its speed the content has left after a second.
constexpr float Glide = 0.135f;
// Seconds that it takes to spring back from beyond an end.
constexpr float Spring = 0.1f;
constexpr float WheelStep = 120;

// Beyond an end the content follows less and less, and never farther than the view is long.
float Resist(float beyond, float length) {
    return length > 0 ? (1 - 1 / (std::abs(beyond) * 0.55f / length + 1)) * length * (beyond < 0 ? -1.0f : 1.0f) : 0;
}

}  // namespace

Vec2 ScrollView::Allowed(Vec2 movement) const {
    return {horizontal_ ? movement.x : 0, vertical_ ? movement.y : 0};
}

Vec2 ScrollView::ContentSize() const {
    return content ? RectTransform::Of(*content).Size() : Vec2{};
}

Vec2 ScrollView::ScrollRange() const {
    const Vec2 size = ContentSize() - Box().Size();
    return Allowed({std::max(size.x, 0.0f), std::max(size.y, 0.0f)});
}

void ScrollView::SetScrollPosition(Vec2 position) {
    StopMoving();
    const Vec2 range = ScrollRange();
    MoveTo({std::clamp(position.x, 0.0f, range.x), std::clamp(position.y, 0.0f, range.y)});
}

Vec2 ScrollView::NormalizedPosition() const {
    const Vec2 range = ScrollRange();
    return {range.x > 0 ? position_.x / range.x : 0, range.y > 0 ? position_.y / range.y : 0};
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
    SetScrollPosition(position * ScrollRange());
}

void ScrollView::SetCanDrag(bool canDrag) {
    canDrag_ = canDrag;
    dragging_ &= canDrag;
}

void ScrollView::StopMoving() {
    speed_ = {};
}

void ScrollView::MoveTo(Vec2 position) {
    if (position == position_) return;
    position_ = position;
    ShowPosition();
    scrolled_.Raise();
}

void ScrollView::ShowPosition() {
    if (!content) return;
    RectTransform& box = RectTransform::Of(*content);
    Vec2 min = box.AnchorMin(), max = box.AnchorMax(), pivot = box.Pivot(), place = box.AnchoredPosition();
    // Content that doesn't move along an axis keeps its own way of lying there.
    if (horizontal_) {
        min.x = max.x = pivot.x = 0;
        place.x = -position_.x;
    }
    if (vertical_) {
        min.y = max.y = pivot.y = 1;
        place.y = position_.y;
    }
    if (min != box.AnchorMin() || max != box.AnchorMax() || pivot != box.Pivot()) {
        box.SetAnchors(min, max);
        box.SetPivot(pivot);
        MarkLayout();
    }
    box.SetAnchoredPosition(place);
}

void ScrollView::OnCreated() {
    // Gaps in the content can be dragged too, and nothing shows beyond the edges.
    if (!Owner().Get<Graphic>()) Owner().Add<TouchArea>();
    if (!Owner().Get<Mask>()) Owner().Add<Mask>();
    ShowPosition();
}

void ScrollView::OnResized() {
    SetScrollPosition(position_);
    // The on-screen keyboard may have taken the room: what is being written stays in sight.
    const Node* selected = Ui::Current().Selected();
    if (selected && selected != &Owner() && selected->IsWithin(Owner())) Reveal(*selected);
}

void ScrollView::Reveal(const Node& element) {
    const auto corners = RectTransform::Find(element)->WorldCorners();
    const Vec3 low = Owner().ToLocal(corners[0]), high = Owner().ToLocal(corners[2]);
    const Rect view = Box().Area();
    Vec2 position = position_;
    // Of what is larger than the view, the beginning is shown.
    position.x += std::max(high.x - view.Max().x, 0.0f);
    position.x -= std::max(position.x - position_.x + view.x - low.x, 0.0f);
    position.y += std::max(view.y - low.y, 0.0f);
    position.y -= std::max(position.y - position_.y + high.y - view.Max().y, 0.0f);
    SetScrollPosition(position);
}

bool ScrollView::TakesDrag(Vec2 way) const {
    const bool sideways = std::abs(way.x) > std::abs(way.y);
    return canDrag_ && (sideways ? horizontal_ : vertical_);
}

// The last bit is as good as rest.
bool ScrollView::IsGliding() const {
    constexpr float slow = 60;
    return !dragging_ && speed_.Length() > slow;
}

void ScrollView::OnBeginDrag(const PointerEvent& event) {
    if (!canDrag_) return;
    dragging_ = true;
    dragStart_ = event.position;
    dragFrom_ = lastPosition_ = position_;
}

void ScrollView::OnDrag(const PointerEvent& event) {
    if (!dragging_) return;
    const Vec2 moved = event.position - dragStart_;
    Vec2 position = dragFrom_ + Allowed({-moved.x, moved.y});
    const Vec2 range = ScrollRange();
    for (const Axis axis : Axes) {
        float& place = Along(position, axis);
        const float inside = std::clamp(place, 0.0f, Along(range, axis));
        if (place != inside) place = inside + Resist(place - inside, Along(Box().Size(), axis));
    }
    MoveTo(position);
}

void ScrollView::OnEndDrag(const PointerEvent&) {
    dragging_ = false;
}

void ScrollView::OnWheel(const PointerEvent& event) {
    // A strip that comes under the pointer doesn't stop the list that it is in.
    const bool goesUpAndDown = vertical_ && canDrag_ && ScrollRange().y > 0;
    if (!goesUpAndDown && std::abs(event.scroll.y) > std::abs(event.scroll.x) && Owner().Parent()) {
        ScrollView* const outer = Owner().Parent()->GetInParents<ScrollView>();
        if (outer && outer->vertical_) return outer->OnWheel(event);
    }
    if (!canDrag_) return;
    // Most wheels only turn one way, which then serves for a row too.
    const Vec2 turn = vertical_ ? event.scroll : Vec2{event.scroll.y - event.scroll.x, 0};
    SetScrollPosition(position_ - Allowed(turn) * WheelStep);
}

void ScrollView::OnUpdate() {
    const float time = FrameLoop::Current().RealDeltaTime();
    if (time <= 0) return;
    if (dragging_) {
        speed_ = Lerp(speed_, (position_ - lastPosition_) / time, std::min(time * 10, 1.0f));
        lastPosition_ = position_;
        return;
    }
    const Vec2 range = ScrollRange();
    Vec2 position = position_;
    for (const Axis axis : Axes) {
        float& place = Along(position, axis);
        float& speed = Along(speed_, axis);
        const float inside = std::clamp(place, 0.0f, Along(range, axis));
        if (place != inside) {
            speed = 0;
            place = Lerp(place, inside, 1 - std::exp(-time / Spring));
            if (std::abs(place - inside) < 0.5f) place = inside;
        } else if (speed != 0) {
            speed *= std::pow(Glide, time);
            if (std::abs(speed) < 10) speed = 0;
            place += speed * time;
        }
    }
    MoveTo(position);
}

}  // namespace engine
