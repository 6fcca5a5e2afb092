#pragma once

#include <array>
#include <cstdint>
#include <optional>

#include "engine/core/geometry.h"
#include "engine/scene/node.h"

namespace engine {

// Told apart by Component::Kind().
enum class UiKind : unsigned char { None, Origin, Box, Widget, Graphic, Group, Mask, Canvas };

inline bool IsUiKind(const Component& component, UiKind kind) {
    return component.Kind() == static_cast<unsigned char>(kind);
}

enum class Axis : std::uint8_t { Horizontal, Vertical };
inline constexpr std::array Axes{Axis::Horizontal, Axis::Vertical};

constexpr float& Along(Vec2& v, Axis axis) {
    return axis == Axis::Horizontal ? v.x : v.y;
}
constexpr float Along(const Vec2& v, Axis axis) {
    return axis == Axis::Horizontal ? v.x : v.y;
}

// Places in a rectangle by name.
enum class Anchor : std::uint8_t { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };
// As parts of the width and height, counted from the bottom left corner.
constexpr Vec2 AnchorPoint(Anchor anchor) {
    const auto index = static_cast<int>(anchor);
    return {static_cast<float>(index % 3) / 2, static_cast<float>(2 - index / 3) / 2};
}

// The room that an element asks for along one axis, in canvas units. Below 0: it has no opinion.
struct LayoutSize {
    float min = -1, preferred = -1, flexible = -1;
};

// The rectangle of an element of the interface, tied to its parent's: its corners keep their distance from two anchors,
// which are given as parts of the parent's width and height. x grows to the right, y upwards.
//
// A new rectangle fills its parent. With both anchors in one place along an axis it has a size of its own there: the
// one it was given, or else the one that its content asks for.
class RectTransform final : public Component {
public:
    RectTransform() : Component(static_cast<unsigned char>(UiKind::Box)) {}

    // The node's rectangle; it gets one if it has none.
    static RectTransform& Of(Node& node);
    static RectTransform* Find(const Node& node);

    Vec2 AnchorMin() const { return anchorMin_; }
    Vec2 AnchorMax() const { return anchorMax_; }
    void SetAnchors(Vec2 min, Vec2 max);
    // The point that is placed, turned and scaled about, in parts of the own size.
    Vec2 Pivot() const { return pivot_; }
    void SetPivot(Vec2 pivot);
    // Where the pivot lies, from its place among the anchors.
    Vec2 AnchoredPosition() const;
    void SetAnchoredPosition(Vec2 position);
    // What the size has more than the distance of the anchors.
    Vec2 SizeDelta() const { return sizeDelta_; }
    // The distance of the lower left corner from the first anchor, and of the upper right corner from the second.
    Vec2 OffsetMin() const { return AnchoredPosition() - sizeDelta_ * pivot_; }
    Vec2 OffsetMax() const { return AnchoredPosition() + sizeDelta_ * (Vec2{1, 1} - pivot_); }
    void SetOffsets(Vec2 min, Vec2 max);

    // Covers the whole parent, or its length along one axis but for a distance at the left or top and at the other end.
    void FillParent();
    void FillAlong(Axis axis, float before = 0, float after = 0);
    // Anchor and pivot in one of the nine places: a position of (0, 0) touches the parent's edge from inside.
    void Pin(Anchor anchor, Vec2 position = {});

    Vec2 Size() const { return size_; }
    float Width() const { return size_.x; }
    float Height() const { return size_.y; }
    // Whatever the anchors are.
    void SetSize(Vec2 size);
    void SetSize(Axis axis, float size);
    // Until it is given a size, the rectangle follows its content wherever the anchors leave it free.
    bool FollowsContent(Axis axis) const { return followsContent_[static_cast<int>(axis)]; }
    void FollowContent(Axis axis, bool follow = true);
    bool FitsContent(Axis axis) const { return FollowsContent(axis) && !Stretches(axis); }

    // Grows whenever the size changes.
    std::uint32_t SizeRevision() const { return sizeRevision_; }

    // The rectangle around the pivot, in the node's own space.
    Rect Area() const { return {-pivot_.x * size_.x, -pivot_.y * size_.y, size_.x, size_.y}; }
    // Its edges moved to whole pixels of the screen.
    Rect PixelAlignedArea() const;
    // Bottom left, top left, top right, bottom right.
    std::array<Vec3, 4> WorldCorners() const;
    Vec3 WorldCenter() const { return Owner().ToWorld(Vec3(Area().Center())); }
    // The upright rectangle around it in the interface's space.
    Rect WorldBounds() const;
    // A point of the interface's space in the node's own. None when the rectangle has shrunk to nothing or is seen from
    // its edge.
    std::optional<Vec2> ToOwnSpace(Vec2 worldPoint) const;
    // Whether a point of the interface's space lies within.
    bool Contains(Vec2 worldPoint) const;

    // For layouts: places the rectangle at a distance from the parent's left or top edge. The content may still ask for
    // another size the next time.
    void PlaceAlong(Axis axis, float inset, float size);
    // What the element asked for in the last layout pass.
    const LayoutSize& Request(Axis axis) const { return requests_[static_cast<int>(axis)]; }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnPlaced() override;

private:
    friend class LayoutQueue;

    bool Stretches(Axis axis) const { return Along(anchorMin_, axis) != Along(anchorMax_, axis); }
    void Set(Vec2 anchorMin, Vec2 anchorMax, Vec2 pivot, Vec2 anchored, Vec2 sizeDelta);
    void Resize(Axis axis, float size);
    // Takes its place in the parent's rectangle again.
    void Refresh();

    Vec2 anchorMin_{0, 0}, anchorMax_{1, 1};
    Vec2 pivot_{0.5f, 0.5f};
    Vec2 sizeDelta_;
    Vec2 size_;
    std::uint32_t sizeRevision_ = 0;
    // The anchored position as it was set, where it put the node, and the point it counts from. Others move the node
    // too (a tween, a drag): then its own position tells.
    Vec2 anchored_, placed_, reference_;
    bool followsContent_[2] = {true, true};
    LayoutSize requests_[2];
    // Waits for a layout pass; the number of the pass that it last took part in.
    bool layoutQueued_ = false;
    std::uint32_t layoutPass_ = 0;
};

}  // namespace engine
