/*
 * Turns a value into a share of its range and shows that share by moving horizontal anchors: the
 * fill ends at it, the handle stands on it. Each change of the value or its limits is fitted and
 * shown by the same silent setter, and only SetValue adds the event. Presses and drags go the
 * other way, from a place on the track to a value.
 */
#include "engine/ui/slider.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"

namespace engine {

namespace {

void Cover(const Ref<Node>& fill, float share) {
    if (!fill) return;
    RectTransform& box = RectTransform::Of(*fill);
    if (box.FollowsContent(Axis::Horizontal)) box.FollowContent(Axis::Horizontal, false);
    box.SetAnchors({0, box.AnchorMin().y}, {share, box.AnchorMax().y});
}

}  // namespace

float Slider::Fit(float value) const {
    // Not a number counts as the least.
    const float fitted = value > min_ ? std::min(value, max_) : min_;
    return whole_ ? std::round(fitted) : fitted;
}

// Compares the fitted values, not what was asked for: with limits 0 and 1, setting 5 and then 7
// raises the event at most once.
void Slider::SetValue(float value) {
    const float before = value_;
    SetValueSilently(value);
    if (value_ != before) changed_.Raise(value_);
}

void Slider::SetValueSilently(float value) {
    value_ = Fit(value);
    ShowValue();
}

void Slider::SetMin(float min) {
    min_ = min;
    SetValueSilently(value_);
}

void Slider::SetMax(float max) {
    max_ = max;
    // Even a value that still fits has to be shown again: 5 is half of 0 to 10, but a quarter of 0
    // to 20.
    SetValueSilently(value_);
}

void Slider::SetWholeNumbers(bool whole) {
    whole_ = whole;
    SetValueSilently(value_);
}

void Slider::ShowValue() {
    const float share = max_ > min_ ? (value_ - min_) / (max_ - min_) : 0;
    Cover(fill, share);
    if (!handle) return;
    RectTransform& box = RectTransform::Of(*handle);
    box.SetAnchors({share, box.AnchorMin().y}, {share, box.AnchorMax().y});
}

void Slider::Follow(const PointerEvent& event) {
    if (!interactable_ || !CanvasGroup::IsInteractable(Owner())) return;
    // The handle stays under the finger.
    const Node& track = handle && handle->Parent() ? *handle->Parent() : Owner();
    const Rect way = RectTransform::Find(track)->Area();
    if (way.width <= 0) return;
    // On a track from -100 that is 200 wide, a touch at 50 gives 0.75, which is 7.5 between 0 and
    // 10.
    const float share = (track.ToLocal(Vec3(event.position)).x - way.x) / way.width;
    SetValue(min_ + std::clamp(share, 0.0f, 1.0f) * (max_ - min_));
}

void ProgressBar::SetValue(float value) {
    // The comparison is false for what is not a number, which so becomes 0.
    value_ = value > 0 ? std::min(value, 1.0f) : 0;
    Cover(fill, value_);
}

Tween ProgressBar::FillTo(float value, float seconds) {
    KillTweens(*this);
    return Animate<float>(*this, value_, value, seconds, [this](float now) { SetValue(now); }).Ease(Ease::Linear);
}

}  // namespace engine
