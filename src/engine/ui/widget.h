#pragma once

#include "engine/ui/rect_transform.h"

namespace engine {

// A component with a rectangle: the base of everything that screens are made of.
class Widget : public Component {
public:
    // The component as a widget; null if it is none.
    static Widget* From(Component& component) {
        return component.Kind() >= static_cast<unsigned char>(UiKind::Widget) ? static_cast<Widget*>(&component)
                                                                              : nullptr;
    }

    // The rectangle of the widget's node.
    RectTransform& Box() const;
    // Whether the widget's node is there, with everything on it and below it.
    void SetVisible(bool visible) const { Owner().SetActive(visible); }
    bool IsVisible() const { return Owner().ActiveSelf(); }

    // After the rectangle has got another size.
    virtual void OnResized() {}

    // Part in the layout. Sizes are asked for from the leaves up and given out from the root down, first along the
    // width of the whole tree, then along the height; so a text can ask for the height that it needs at its width.
    enum class LayoutRole { Content, ArrangesItself, ArrangesChildren };
    virtual LayoutRole Role() const { return LayoutRole::Content; }
    virtual LayoutSize Measure(Axis) { return {}; }
    // Where several widgets of a node ask for a size, the highest priority counts, then the largest size.
    virtual int LayoutPriority() const { return 0; }
    virtual void Arrange(Axis) {}
    // Something has changed that the layout depends on: it runs again before the next frame is drawn.
    void MarkLayout() const;

protected:
    explicit Widget(UiKind kind = UiKind::Widget) : Component(static_cast<unsigned char>(kind)) {}
};

}  // namespace engine
