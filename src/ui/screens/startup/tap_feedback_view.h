#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/picture.h"
#include "ui/framework/view.h"

namespace ui {

// Answers every touch with a ring that grows and fades, above everything else.
class TapFeedbackView final : public CanvasView {
public:
    Ref<Picture> tapRing;

    // Touches on this element get no ring; null: all do.
    void SetExceptionRect(RectTransform* rect) { exceptionRect_ = rect; }
    // At a point of the interface.
    void ShowFeedback(Vec2 point);

    void OnUpdate() override;

private:
    Ref<RectTransform> exceptionRect_;
    OwnedTween ring_;
};

}  // namespace ui
