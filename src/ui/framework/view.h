#pragma once

#include <vector>

#include "engine/ui/canvas.h"
#include "engine/ui/widget.h"
#include "ui/framework/forward.h"

namespace ui {

// What is drawn above what.
struct ViewSortingOrder {
    static constexpr int ViewSortingOffset = 100;      // between two screens on the stack
    static constexpr int ComponentSortingOffset = 10;  // between a view and each of its own canvases
    static constexpr int Base = 0;
    static constexpr int Onboarding = 20000;
    static constexpr int InitialLoading = 30000;
};

// How a view comes and goes. `Auto` is `Popup` for a view in a frame with a panel, and `None` for others.
enum class ViewTransition { Auto, None, Popup, PopupOnlyIn, PopupSlideBottom };

// The half of a screen that is seen.
class View : public Widget {
public:
    bool IsActive() const { return IsVisible(); }
    void SetActive(bool active) const { SetVisible(active); }
    virtual int GetSortingOrder() const { return 0; }
    virtual void OverrideSortingOrder(int /*order*/) {}

    ViewTransition transition = ViewTransition::Auto;
};

// The view of a screen: has a canvas, and so a place of its own among the other screens.
class CanvasView : public View {
public:
    engine::Canvas& Canvas() const;
    int GetSortingOrder() const override { return Canvas().SortingOrder(); }
    void OverrideSortingOrder(int order) override;

    // Once in a second of game time while the view is seen.
    Event<> Tick;
    // Canvases within the view that are drawn above it, each above the one before.
    std::vector<Ref<engine::Canvas>> orderComponents;

    void OnFixedStep() override;

private:
    float timer_ = 0;
};

// A view that stands within another and is drawn with it.
class PreloadedView : public View {};

// Keeps the canvas of its element at a distance from the canvas around it: with="Canvas CanvasDependentOrder" order="5"
class CanvasDependentOrder final : public Widget {
public:
    int order = 0;

    void OnEnabled() override;
};

}  // namespace ui
