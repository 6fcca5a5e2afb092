/*
 * Draws a bar from two pictures scaled horizontally, one for the value and one behind it for the
 * change. SetValue moves the shown value towards the target, and the pictures take the smaller and
 * the larger of the two.
 */
#include "battle/presentation/tags/tag_slider.h"

#include <algorithm>

#include "engine/core/frame_loop.h"

namespace battle {
namespace {

/// The share of the way that the bar goes in a second.
constexpr float EaseSpeed = 3;
/// Less than a pixel of any bar.
constexpr float Settled = 0.0005f;

void SetWidth(engine::Picture& picture, float share) {
    engine::Node& node = picture.Owner();
    const engine::Vec3 scale = node.Scale();
    if (scale.x != share) node.SetScale({share, scale.y, scale.z});
}

}  // namespace

void TagSlider::OnCreated() {
    // With the pivot on the left edge, the pictures shrink towards the left and not towards their
    // middle.
    for (const auto& image : {mainImage, bgImage}) image->Box().SetPivot({0, 0.5f});
    ResetVisualValue();
}

void TagSlider::SetValue(float value, bool animated) {
    // Both are compared, because an unchanged target may still have easing left to do.
    if (value == value_ && value == currentValue_) return;
    value_ = value;
    // At 60 frames a second this is 0.05: a bar at 1 with target 0.5 goes to 0.975. The upper
    // limit keeps a long frame from overshooting.
    const float share = std::clamp(EaseSpeed * engine::FrameLoop::Current().RealDeltaTime(), 0.0f, 1.0f);
    currentValue_ = animated ? currentValue_ + (value - currentValue_) * share : value;
    if (std::abs(currentValue_ - value) < Settled) currentValue_ = value;
    ResetVisualValue();
}

void TagSlider::ResetVisualValue() {
    // After a loss the main picture jumps and the background trails; after a gain the background
    // jumps ahead.
    SetWidth(*mainImage, std::min(value_, currentValue_));
    SetWidth(*bgImage, std::max(value_, currentValue_));
}

void TagSlider::SetColor(engine::Color color) {
    mainImage->SetColor(color);
    bgImage->SetColor({});
}

void TagSlider::SetActive(bool active) {
    if (Owner().ActiveSelf() != active) Owner().SetActive(active);
}

}  // namespace battle
