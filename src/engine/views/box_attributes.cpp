/*
 * Turns the placement attributes of an element into the rectangle of its node. Take only parses
 * and stores, and a later value for the same field replaces the earlier one; Apply is the step
 * that touches the node. It works from anchor and pivot over sizes to position and margin, since
 * the later steps build on the anchors that the earlier ones leave.
 */
#include "engine/views/box_attributes.h"

#include <cmath>

#include "engine/views/value.h"

namespace engine {

namespace {

bool IsSet(float value) {
    return !std::isnan(value);
}

// The node has to have a parent already, because the parent's components decide.
bool StandsInGroup(const Node& node) {
    for (const auto& component : node.Parent()->Components()) {
        const Widget* widget = Widget::From(*component);
        if (widget && widget->Role() == Widget::LayoutRole::ArrangesChildren) return true;
    }
    return false;
}

}  // namespace

// Apply looks only at the sign, so a negative number such as "-5" fills just as the word does.
float BoxAttributes::ParseLength(std::string_view text) {
    return text == "fill" ? Fill : ParseValue<float>(text);
}

bool BoxAttributes::Take(std::string_view name, std::string_view value) {
    if (name == "anchor") {
        anchor_ = ParseValue<Anchor>(value);
        anchored_ = true;
    } else if (name == "pos") {
        position_ = ParseValue<Vec2>(value);
    } else if (name == "pivot") {
        pivot_ = ParseValue<Vec2>(value);
    } else if (name == "margin") {
        margin_ = ParseValue<Padding>(value);
        hasMargin_ = true;
    } else if (name == "width") {
        size_.x = ParseLength(value);
    } else if (name == "height") {
        size_.y = ParseLength(value);
    } else if (name == "size") {
        // With one length, front and back are the same piece: "80" gives 80 by 80, while "fill 80"
        // gives -1 and 80.
        const auto lengths = SplitValues(value, ' ');
        if (lengths.empty() || lengths.size() > 2)
            throw ValueError("'" + std::string(value) + "' is no 'width height'");
        size_ = {ParseLength(lengths.front()), ParseLength(lengths.back())};
    } else {
        return false;
    }
    return true;
}

void BoxAttributes::Apply(Node& node) {
    RectTransform& box = RectTransform::Of(node);
    const bool inGroup = StandsInGroup(node);
    const bool fills = box.AnchorMin() != box.AnchorMax();
    // Looking at x is enough for the position, because parsing a Vec2 sets both halves.
    const bool placed = anchored_ || IsSet(size_.x) || IsSet(size_.y) || IsSet(position_.x);
    // An element that stretches cannot keep a size or position of its own, so it is pinned first.
    // Without an anchor attribute that happens at Center with its present position; with one, the
    // offset starts again from zero. An element that is already pinned and names no anchor keeps
    // the one it has.
    if (anchored_ || (fills && (placed || inGroup))) box.Pin(anchor_, anchored_ ? Vec2{} : box.AnchoredPosition());
    if (IsSet(pivot_.x)) box.SetPivot(pivot_);
    for (const Axis axis : Axes) {
        const float size = Along(size_, axis);
        if (!IsSet(size)) continue;
        if (size >= 0) {
            box.SetSize(axis, size);
        } else if (inGroup) {
            // Takes what the others in the group leave.
            auto* element = node.Get<LayoutElement>();
            if (!element) element = &node.Add<LayoutElement>();
            // The size that an included file gave it is no lower limit.
            const bool dropsSize = !box.FollowsContent(axis) && element->Measure(axis).min < 0;
            // Asking for 0 with a flexible share of 1 makes the size come from the space left over
            // instead of from the content. The minimum becomes 0 only where none was set (Measure
            // reports it below 0) and the box does not follow its content.
            if (axis == Axis::Horizontal) {
                if (dropsSize) element->SetMinWidth(0);
                element->SetPreferredWidth(0);
                element->SetFlexibleWidth(1);
            } else {
                if (dropsSize) element->SetMinHeight(0);
                element->SetPreferredHeight(0);
                element->SetFlexibleHeight(1);
            }
        } else {
            box.FillAlong(axis);
        }
    }
    // Has to follow Pin, which is given a position of its own.
    if (IsSet(position_.x)) box.SetAnchoredPosition(position_);
    // The anchors are read afresh here, after pinning and filling: size="fill 80" margin="20"
    // keeps 20 at the left and right and leaves the height at 80.
    if (!hasMargin_) return;
    // Only the sides that follow the parent's keep a distance from it.
    if (box.AnchorMin().x != box.AnchorMax().x) box.FillAlong(Axis::Horizontal, margin_.left, margin_.right);
    if (box.AnchorMin().y != box.AnchorMax().y) box.FillAlong(Axis::Vertical, margin_.top, margin_.bottom);
}

}  // namespace engine
