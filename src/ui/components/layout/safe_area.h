#pragma once

#include <vector>

#include "engine/core/event.h"
#include "engine/ui/layout_group.h"

namespace ui {

// An element whose edges depend on the screen: laid out again when the screen or the keyboard changes.
class ScreenArea : public engine::Widget {
public:
    LayoutRole Role() const override { return LayoutRole::ArrangesItself; }
    void OnEnabled() override;
    void OnDisabled() override { screenChanged_ = {}; }
    void OnPlaced() override { MarkLayout(); }
    void OnResized() override { MarkLayout(); }

protected:
    // How far the parent's edges stay from the screen's.
    engine::Padding ParentInsets() const;

private:
    engine::Subscription screenChanged_;
};

// Keeps what is in it clear of notches and rounded corners. <SafeArea sides="top">
class SafeArea final : public ScreenArea {
public:
    enum class Side { Left, Top, Right, Bottom };

    std::vector<Side> sides{Side::Top, Side::Bottom};
    // These count from the screen's edge instead of the parent's.
    std::vector<Side> reverse;
    // Added on the sides that have an inset at all.
    engine::Padding safeAreaExtraOffset;

    void Arrange(engine::Axis axis) override;

private:
    // The distance of one edge from the parent's, inwards.
    float GetSideOffset(Side side, float old, float safeInset, float extra, float parentInset) const;
};

// Keeps what is in it above the on-screen keyboard.
class KeyboardArea final : public ScreenArea {
public:
    float staticBottomOffset = 0;  // the least that it keeps free
    // Its only child is a panel in its middle. If that is too tall for the room, its lower end stays under the keyboard
    // so that its upper one stays on the screen; only the field that is typed into counts more.
    bool holdsPanel = false;
    float headroom = 0;  // for what sticks out above the panel

    void Arrange(engine::Axis axis) override;
    void OnUpdate() override;

private:
    // The bottom offset that is best for the panel when so much of the parent is covered.
    float GetLiftForPanel(float covered) const;
};

// For a picture at the top of a safe area: it reaches up to the screen's edge.
class UnderNotch final : public ScreenArea {
public:
    void Arrange(engine::Axis axis) override;
};

}  // namespace ui
