/*
 * Moves the edges of elements according to the safe area and the on-screen keyboard. ScreenArea
 * marks the layout when the screen changes or the element is enabled, placed or resized; the
 * layout then calls Arrange for an axis, and each class turns canvas measures into offsets from
 * its parent.
 */
#include "ui/components/layout/safe_area.h"

#include <algorithm>

#include "engine/ui/ui.h"
#include "engine/views/element.h"
#include "ui/components/layout/safe_area_utils.h"

namespace ui {

using namespace engine;

void ScreenArea::OnEnabled() {
    screenChanged_ = Ui::Current().ScreenChanged().Subscribe([this] { MarkLayout(); });
    MarkLayout();
}

Padding ScreenArea::ParentInsets() const {
    // World bounds count from the canvas's middle, hence the half sizes. On a canvas 2000 high, a
    // parent with y -1000 and height 1900 has a bottom inset of 0 and a top inset of 100.
    const Rect parent = RectTransform::Of(*Owner().Parent()).WorldBounds();
    const Vec2 half = Ui::Current().CanvasSize() / 2;
    return {parent.x + half.x, half.y - parent.y - parent.height, half.x - parent.x - parent.width, parent.y + half.y};
}

float SafeArea::GetSideOffset(Side side, float old, float safeInset, float extra, float parentInset) const {
    const auto has = [side](const std::vector<Side>& list) { return std::ranges::find(list, side) != list.end(); };
    const bool reversed = has(reverse);
    if (!has(sides) && !reversed) return old;
    // A negative extra can use up the inset but not turn it outwards. With an inset of 40, an
    // extra of 10 and a parent inset of 30, the result is 50, or 20 if reversed. A side that is
    // only in `reverse` gives -30, which reaches the screen's edge.
    const float inset = has(sides) && safeInset > 0.001f ? std::max(safeInset + extra, 0.0f) : 0;
    return reversed ? inset - parentInset : inset;
}

void SafeArea::Arrange(Axis axis) {
    const Vec2 low = SafeAreaUtils::GetCanvasOffsetMin(), high = SafeAreaUtils::GetCanvasOffsetMax();
    const Padding parent = ParentInsets();
    const Padding& extra = safeAreaExtraOffset;
    Vec2 min = Box().OffsetMin(), max = Box().OffsetMax();
    if (axis == Axis::Horizontal) {
        min.x = GetSideOffset(Side::Left, min.x, low.x, extra.left, parent.left);
        // A right edge that follows the screen stands one unit further out.
        max.x = 1 - GetSideOffset(Side::Right, 1 - max.x, high.x, extra.right, parent.right);
    } else {
        max.y = -GetSideOffset(Side::Top, 0, high.y, extra.top, parent.top);
        min.y = GetSideOffset(Side::Bottom, min.y, low.y, extra.bottom, parent.bottom);
    }
    Box().SetOffsets(min, max);
}

void KeyboardArea::Arrange(Axis axis) {
    if (axis != Axis::Vertical) return;
    const float keyboard = KeyboardAreaUtils::ConvertHeightFromScreenToCanvasSpace(
        KeyboardAreaUtils::GetScreenKeyboardHeight(), Ui::Current().CanvasSize().y);
    // Without a keyboard, a view that is still sliding in from below must not be taken for covered.
    const float covered = keyboard > 0 ? keyboard - ParentInsets().bottom : 0;
    // If the parent already ends above the keyboard, `covered` is negative and the static offset
    // wins.
    const float lift = holdsPanel && covered > 0 ? GetLiftForPanel(covered) : covered;
    Box().SetOffsets({Box().OffsetMin().x, std::max(lift, staticBottomOffset)}, Box().OffsetMax());
}

// The panel may grow, and the player go on to another field.
void KeyboardArea::OnUpdate() {
    if (holdsPanel && KeyboardAreaUtils::GetScreenKeyboardHeight() > 0) MarkLayout();
}

float KeyboardArea::GetLiftForPanel(float covered) const {
    const Rect panel = RectTransform::Of(Owner().Child(0)).WorldBounds();
    // Half of it lies below the panel, and so does half of the lift.
    const float spare = RectTransform::Of(*Owner().Parent()).WorldBounds().height - panel.height;
    // The panel is centred, so a lift leaves (spare - lift) / 2 above it, which must not fall
    // below the headroom. With a parent of 1000, a panel of 700, a headroom of 20 and 400 covered,
    // the lift is 260 and not 400.
    const float lift = std::min(covered, spare - 2 * headroom);
    Node* field = Ui::Current().Selected();
    if (!field || !field->IsWithin(Owner())) return lift;
    // Measured within the panel, so the lift already in force doesn't affect it.
    const float belowField = RectTransform::Of(*field).WorldBounds().y - panel.y;
    // The field's lower end comes to (spare + lift) / 2 + belowField, which has to reach
    // `covered`. In the example above, a field 50 up the panel needs a lift of 400, and one 150 up
    // is content with 260.
    return std::max(lift, 2 * (covered - belowField) - spare);
}

void UnderNotch::Arrange(Axis axis) {
    if (axis != Axis::Vertical) return;
    // A positive top offset goes beyond the parent's edge, by as much as the safe area stays below
    // the screen's.
    Box().SetOffsets(Box().OffsetMin(), {Box().OffsetMax().x, SafeAreaUtils::GetCanvasOffsetMax().y});
}

ELEMENT(SafeArea, Widget, sides, reverse, safeAreaExtraOffset)
ELEMENT(KeyboardArea, Widget, staticBottomOffset, holdsPanel, headroom)
ELEMENT(UnderNotch, Widget)

}  // namespace ui
