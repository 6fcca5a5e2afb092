/*
 * Moves a band across its box in an endless loop on unscaled time. Show wakes the band before it
 * animates, and Hide drops the tween before it puts the band to sleep.
 */
#include "ui/components/effects/shimmer_effect.h"

#include "engine/views/element.h"

namespace ui {

using namespace engine;

void ShimmerEffect::Show() {
    content->Owner().SetActive(true);
    moveAnim_ = Animate<float>(*this, 0, 1, duration, [this](float x) { SetPercentPos(x); })
                    .Ease(Ease::Linear)
                    .Loops(Forever)
                    .Unscaled();
}

void ShimmerEffect::Hide() {
    moveAnim_ = {};
    content->Owner().SetActive(false);
}

void ShimmerEffect::SetPercentPos(float x) {
    // In a box of 100, a band of 20 goes from -120 through 0 to 120.
    content->SetAnchoredPosition({(2 * x - 1) * (Box().Width() + content->Width()), 0});
}

void ShimmerEffect::OnEnabled() {
    if (playOnEnable) Show();
}

ELEMENT(ShimmerEffect, Widget, content, duration, playOnEnable)

}  // namespace ui
