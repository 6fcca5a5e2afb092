#pragma once

#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "ui/framework/view.h"

namespace ui {

// How far a load has come: a bar, a number, and a ball that rolls along.
class LoadingBarView final : public Widget {
public:
    Ref<ProgressBar> slider;
    Ref<Label> label;
    Ref<RectTransform> ball;

    // From 0 to 1.
    float Percentage() const { return slider->Value(); }
    void SetPercentage(float percentage);

    void OnCreated() override { SetPercentage(0); }
};

}  // namespace ui
