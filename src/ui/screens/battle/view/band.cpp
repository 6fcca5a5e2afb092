/*
 * Shows and hides a band by scaling its height, while its parts slide in from the sides. Open
 * drops a pending close and notes the real time, from which Close works out whether it must wait.
 * OnCreated has to run first, since it stores the resting places that Open reads by index.
 */
#include "ui/screens/battle/view/band.h"

#include "engine/core/frame_loop.h"
#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"

namespace ui {

ELEMENT(Band, Widget, comeIn)

void Band::OnCreated() {
    for (const auto& part : comeIn) places_.push_back(part->AnchoredPosition());
}

void Band::Open() {
    constexpr float Run = 700;
    closing_ = {};
    opened_ = FrameLoop::Current().RealTime();
    // Stops a closing still under way, whose completion would hide the band again.
    KillTweens(Owner());
    if (!IsVisible()) Owner().SetScale({1, 0, 1});
    SetVisible(true);
    ScaleTo(Owner(), 1, 0.14f).Ease(Ease::OutBack).Unscaled();
    for (std::size_t i = 0; i < comeIn.size(); ++i) {
        RectTransform& box = *comeIn[i];
        const Vec2 place = places_[i];
        KillTweens(box);
        box.SetAnchoredPosition({place.x + (place.x < 0 ? -Run : Run), place.y});
        MoveAnchoredTo(box, place, 0.28f).Ease(Ease::OutBack, 0.8f).Unscaled();
    }
}

void Band::OpenFor(float seconds) {
    Open();
    closing_ = Sequence(*this).Interval(seconds).Call([this] { Close(); }).Unscaled();
}

void Band::Close() {
    constexpr double LeastSeconds = 0.5;
    // Opened at 10.0 and closed at 10.2, the band tries again after 0.3 seconds. The 0.001 keeps a
    // rounding remainder from causing another wait.
    if (const double rest = opened_ + LeastSeconds - FrameLoop::Current().RealTime(); rest > 0.001) {
        closing_ = Sequence(*this).Interval(static_cast<float>(rest)).Call([this] { Close(); }).Unscaled();
        return;
    }
    KillTweens(Owner());
    ScaleTo(Owner(), Vec3(1, 0, 1), 0.12f).Unscaled().OnComplete([this] { SetVisible(false); });
}

}  // namespace ui
