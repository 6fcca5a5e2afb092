/*
 * Shifts a striped image, twice as wide as its mask, by its velocity in each frame. Past one mask
 * width to the left it jumps back to 0, so the mask stays covered.
 */
#include "ui/screens/popups/flights/progress_texture_scroller.h"

#include "engine/core/frame_loop.h"
#include "engine/views/element.h"

namespace ui {

using namespace engine;

ELEMENT(ProgressTextureScroller, Widget, progressImage, stripeVelocity)

void ProgressTextureScroller::OnUpdate() {
    const Vec2 mask = Box().Size();
    offset_ += stripeVelocity * FrameLoop::Current().DeltaTime();
    if (offset_ < -mask.x) offset_ = 0;
    progressImage->Box().Pin(Anchor::Left, {offset_, 0});
    progressImage->Box().SetSize({2 * mask.x, mask.y});
}

}  // namespace ui
