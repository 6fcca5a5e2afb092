#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/optional_ref.h"
#include "engine/ui/pointer.h"
#include "engine/ui/view_event.h"
#include "engine/ui/widget.h"

namespace engine {

// A value between two others that is set by dragging along the rectangle.
class Slider final : public Widget, public PressHandler, public DragHandler {
public:
    ViewEvent<float>& OnChanged() { return changed_; }

    float Value() const { return value_; }
    // Kept within the limits; tells the listeners, if it is a change.
    void SetValue(float value);
    void SetValueSilently(float value);
    float Min() const { return min_; }
    void SetMin(float min);
    float Max() const { return max_; }
    void SetMax(float max);
    void SetWholeNumbers(bool whole);
    bool IsInteractable() const { return interactable_; }
    void SetInteractable(bool interactable) { interactable_ = interactable; }

    // What covers the way up to the value, and what stands at it. Both are placed within their parents.
    OptionalRef<Node> fill, handle;

    void OnCreated() override { ShowValue(); }
    void OnPointerDown(const PointerEvent& event) override { Follow(event); }
    bool TakesDrag(Vec2 way) const override { return way.x * way.x > way.y * way.y; }
    void OnDrag(const PointerEvent& event) override { Follow(event); }

private:
    void Follow(const PointerEvent& event);
    void ShowValue();
    float Fit(float value) const;

    ViewEvent<float> changed_;
    float value_ = 0, min_ = 0, max_ = 1;
    bool whole_ = false;
    bool interactable_ = true;
};

// Shows how far something has come.
class ProgressBar final : public Widget {
public:
    // 0 to 1.
    float Value() const { return value_; }
    void SetValue(float value);
    // Moves there in the given time, evenly unless told otherwise.
    Tween FillTo(float value, float seconds);

    // What covers the way up to the value, within its parent.
    Ref<Node> fill;

    void OnCreated() override { SetValue(value_); }

private:
    float value_ = 0;
};

}  // namespace engine
