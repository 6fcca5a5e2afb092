/*
 * Dims the screen with four panels around a hole, laid out anew in OnLateUpdate while shown, so
 * the hole follows its spot. Show and Hide fade the whole group, and the layout also decides
 * whether the group takes touches.
 */
#include "ui/screens/onboarding/onboarding_shade.h"

#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"

namespace ui {
namespace {

constexpr float ShadeFade = 0.25f, HoleMargin = 12;

// Spans a panel between two corners and hides it when they leave no area, as when the hole runs
// past a screen edge.
void Cover(const Widget& widget, Vec2 min, Vec2 max) {
    widget.SetVisible(max.x > min.x && max.y > min.y);
    widget.Box().SetAnchoredPosition((min + max) / 2);
    widget.Box().SetSize(max - min);
}

}  // namespace

ELEMENT(OnboardingShade, Widget, group, above, below, left, right, hole)

void OnboardingShade::Show(Spot spot, bool enableOutsideClick) {
    spot_ = std::move(spot);
    isShown_ = true;
    blocks_ = !enableOutsideClick;
    group->SetVisible(true);
    fade_ = FadeTo(*group, 1, ShadeFade).Ease(Ease::InOutSine).Unscaled();
    OnLateUpdate();
}

void OnboardingShade::Hide() {
    // A repeated Hide must not start the fade again. With isShown_ false the layout stops too, so
    // the panels keep their places while they fade.
    if (!std::exchange(isShown_, false)) return;
    spot_ = {};
    group->SetTouchable(false);
    fade_ =
        FadeTo(*group, 0, ShadeFade).Ease(Ease::InOutSine).Unscaled().OnComplete([this] { group->SetVisible(false); });
}

void OnboardingShade::OnLateUpdate() {
    if (!isShown_) return;
    const Rect screen = Box().Area();
    const std::optional<Rect> lit = spot_.Bounds();
    const bool isInReach = lit && screen.Contains(lit->Center());
    group->SetTouchable(blocks_ && (isInReach || !spot_));

    const Vec2 margin{HoleMargin, HoleMargin};
    // Without a hole both corners fall on the screen's lower left, so above covers the whole
    // screen and the other panels are empty.
    const Vec2 min = isInReach ? lit->Min() - margin : screen.Min(), max = isInReach ? lit->Max() + margin : min;
    Cover(*hole, min, max);
    Cover(*above, {screen.x, max.y}, screen.Max());
    Cover(*below, screen.Min(), {screen.Max().x, min.y});
    Cover(*left, {screen.x, min.y}, {min.x, max.y});
    Cover(*right, {max.x, min.y}, {screen.Max().x, max.y});
}

}  // namespace ui
