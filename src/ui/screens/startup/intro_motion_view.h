#pragma once

#include "engine/motion/timeline.h"
#include "ui/framework/view.h"

namespace ui {

// The short film that a new player sees once, before the hub.
class IntroMotionView final : public CanvasView {
public:
    Ref<Timeline> timelinePlayer;
    // Once, with the part that was played, from 0 to 1.
    Event<double> OnFinish;

    void ResumeMotion();
    void PauseMotion() { timelinePlayer->Pause(); }
    void SkipMotion();

    void OnUpdate() override;

private:
    void FinishNow();

    bool finished_ = false;
};

}  // namespace ui
