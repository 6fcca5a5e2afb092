/*
 * Lets the pictures below its owner appear and vanish by chance. OnCreated collects them and gives
 * each an interval, and OnUpdate draws again for those whose interval is over.
 */
#include "ui/screens/competition/tab/blink_image.h"

#include "engine/core/frame_loop.h"
#include "engine/core/random.h"
#include "engine/views/element.h"

namespace ui {

using namespace engine;

namespace {
constexpr float LeastSwitchTime = 1, MostSwitchTime = 3, ChanceToShow = 0.5f;
}

void BlinkImage::OnCreated() {
    std::vector<Picture*> pictures;
    Owner().CollectInChildren(pictures, true);
    for (Picture* picture : pictures) {
        // The interval is drawn once, from 1 to 3 seconds, and kept.
        infos_.push_back({.Image = picture, .SwitchTime = Chance().Range(LeastSwitchTime, MostSwitchTime)});
        Draw(infos_.back());
    }
}

void BlinkImage::Draw(BlinkInfo& info) {
    info.StartTime = FrameLoop::Current().Time();
    // The draw ignores the current state, so a picture may stay as it is for several intervals.
    const float scale = Chance().Range(0, 1) < ChanceToShow ? 1.0f : 0.0f;
    info.Image->Owner().SetScale({scale, scale, 1});
}

void BlinkImage::OnUpdate() {
    const double now = FrameLoop::Current().Time();
    for (BlinkInfo& info : infos_) {
        if (now - info.StartTime > info.SwitchTime) Draw(info);
    }
}

ELEMENT(BlinkImage, Widget)

}  // namespace ui
