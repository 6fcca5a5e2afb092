/*
 * Small inline helpers that write numbers as text, set one property on a whole list of graphics,
 * and read or change the measures of a rectangle. They keep no state and pass the work on to the
 * engine's objects.
 */
#pragma once

#include <string>

#include "engine/ui/graphic.h"
#include "foundation/util/composite_format.h"

namespace foundation {

namespace UIUtils {

// "7", and "07".
inline std::string Digits(int number) {
    return std::to_string(number);
}
// Two digits are the least, not the limit: 123 stays "123", and -5 becomes "-05".
inline std::string DoubleDigits(int number) {
    return FormatText("{0:D2}", number);
}

inline engine::Color WithAlpha(const engine::Color& color, float alpha) {
    return color.WithAlpha(alpha);
}

// For one graphic, or for every one in a list of references.
inline void SetAlpha(engine::Graphic& graphic, float alpha) {
    graphic.SetAlpha(alpha);
}
// Takes any range whose entries are used with an arrow, plain or smart pointers alike.
template <class Graphics>
void SetAlpha(const Graphics& graphics, float alpha) {
    for (const auto& graphic : graphics) graphic->SetAlpha(alpha);
}
template <class Graphics>
void SetColor(const Graphics& graphics, const engine::Color& color) {
    for (const auto& graphic : graphics) graphic->SetColor(color);
}
template <class Graphics>
void SetEnabled(const Graphics& graphics, bool enabled) {
    for (const auto& graphic : graphics) graphic->SetEnabled(enabled);
}
template <class Graphics>
void SetRaycastTarget(const Graphics& graphics, bool takesTouches) {
    for (const auto& graphic : graphics) graphic->SetTouchable(takesTouches);
}

// Places and sizes in the interface's space, whatever the anchors are.
inline engine::Vec3 GetCenter(const engine::RectTransform& rect) {
    return rect.WorldCenter();
}
inline engine::Vec2 GetSize(const engine::RectTransform& rect) {
    return rect.Size() * rect.Owner().WorldScale().Xy();
}

// The width is passed on as given, without the world scale that GetSize multiplies in.
inline void SetWidth(engine::RectTransform& rect, float width) {
    rect.SetSize(engine::Axis::Horizontal, width);
}
// The distance of an edge from its anchor, inwards.
inline void SetLeft(engine::RectTransform& rect, float left) {
    rect.SetOffsets({left, rect.OffsetMin().y}, rect.OffsetMax());
}
// The offset counts to the right, so the inward distance changes its sign: 10 is stored as -10.
// The other three edges keep their offsets.
inline void SetRight(engine::RectTransform& rect, float right) {
    rect.SetOffsets(rect.OffsetMin(), {-right, rect.OffsetMax().y});
}

inline void DestroyChildren(engine::Node& parent) {
    parent.DestroyChildren();
}

}  // namespace UIUtils

}  // namespace foundation
