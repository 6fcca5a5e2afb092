/*
 * Slides a popup's panel up to clear another and later back to where it stood. restY_ holds that
 * place and also tells that the panel is raised, so further calls do nothing until TakeRoomBack.
 */
#include "ui/components/frames/frame.h"

#include <algorithm>

#include "engine/motion/node_tweens.h"
#include "engine/views/element.h"

namespace ui {

using namespace engine;

namespace {

// What a popup's ribbon sticks out above its panel, and how long a panel slides.
constexpr float RibbonRise = 56, SlideSeconds = 0.2f;

}  // namespace

void Frame::MakeRoomFor(const Frame& lower) {
    const Rect own = RectTransform::Of(*panel).WorldBounds(), other = RectTransform::Of(*lower.panel).WorldBounds();
    const float covered = other.Max().y + RibbonRise - own.y;
    const float spare = Box().WorldBounds().Max().y - own.Max().y - RibbonRise;
    // Covered by 156 with 100 to spare, it moves 100 and stays partly covered.
    const float way = std::min(covered, spare);
    if (restY_ || way <= 0) return;
    restY_ = panel->Position().y;
    MoveYTo(*panel, *restY_ + way, SlideSeconds).Ease(Ease::OutSine).Unscaled();
}

void Frame::TakeRoomBack() {
    if (restY_) MoveYTo(*panel, *restY_, SlideSeconds).Ease(Ease::OutSine).Unscaled();
    restY_.reset();
}

ELEMENT(Frame, Widget, shade, panel)

}  // namespace ui
