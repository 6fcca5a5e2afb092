#pragma once

#include <cstdint>
#include <vector>

#include "engine/render/draw_list.h"
#include "engine/ui/widget.h"

namespace engine {

class Graphic;
class Mask;

// Draws the graphics below it, each above its parent and its earlier siblings. The outermost canvas covers the screen.
// A canvas inside another is drawn in its place there, unless it sorts by itself: then its order counts among all
// canvases, the highest on top.
class Canvas final : public Widget {
public:
    Canvas() : Widget(UiKind::Canvas) {}

    int SortingOrder() const { return order_; }
    void SetSortingOrder(int order) { order_ = order; }
    bool OverridesSorting() const { return overrides_; }
    void SetOverrideSorting(bool overrides) { overrides_ = overrides; }
    // No canvas around it.
    bool IsRoot() const { return !Above(); }
    // The order that it is drawn with, its own or that of the canvas which it belongs to.
    int DrawnOrder() const;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Ui;

    // One step of drawing, and what it depends on: while all steps stay the same, the list is drawn again as it is.
    struct Step {
        enum class Action : std::uint8_t { Draw, Clip, Shape, EndClip, EndShape };
        Action action;
        bool touchable;
        std::int16_t clip;  // the step that cuts this one off, or -1
        float opacity;
        Widget* widget;  // a Graphic or a Mask
        std::uint32_t revision, moves;

        bool operator==(const Step&) const = default;
    };

    Canvas* Above() const;
    void Begin() { count_ = 0; }
    std::int16_t Note(const Step& step);
    // Brings the list up to date; true if that took anything.
    bool Refresh();

    int order_ = 0;
    bool overrides_ = false;
    bool changed_ = true;
    std::size_t count_ = 0;
    std::uint32_t materials_ = 0;
    std::vector<Step> steps_;
    DrawList list_;
};

// Opacity and touches of everything on and below its node.
class CanvasGroup final : public Widget {
public:
    CanvasGroup() : Widget(UiKind::Group) {}

    float Alpha() const { return alpha_; }
    void SetAlpha(float alpha) { alpha_ = alpha; }
    // Whether buttons and fields in it react. They keep taking the touches.
    bool IsInteractable() const { return interactable_; }
    void SetInteractable(bool interactable) { interactable_ = interactable; }
    // Whether touches end here at all, or go on to what lies below.
    bool TakesTouches() const { return takesTouches_; }
    void SetTouchable(bool touchable) { takesTouches_ = touchable; }

    // Whether all groups around a node let it react.
    static bool IsInteractable(const Node& node);

private:
    float alpha_ = 1;
    bool interactable_ = true;
    bool takesTouches_ = true;
};

// Hides what lies below its node and outside its rectangle, or outside the shape of the node's graphic.
class Mask final : public Widget {
public:
    Mask() : Widget(UiKind::Mask) {}

    bool UsesShape() const { return shape_; }
    void SetShape(bool shape) { shape_ = shape; }
    // Whether the graphic that gives the shape is seen itself.
    bool ShowsGraphic() const { return showsGraphic_; }
    void SetShowGraphic(bool show) { showsGraphic_ = show; }

private:
    bool shape_ = false;
    bool showsGraphic_ = true;
};

}  // namespace engine
