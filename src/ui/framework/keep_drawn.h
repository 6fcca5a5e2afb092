#pragma once

#include "ui/framework/view_controller_component.h"

namespace ui {

// Draws a screen, or a part of one, when it is presented, and again, once in a frame, when any cache has changed. Nobody
// has to list the caches that a drawing reads, and none can be forgotten:
//
//     KeepDrawn(*this, [this] { Draw(); });
class KeptDrawing final : public ViewControllerComponent {
public:
    explicit KeptDrawing(std::function<void()> draw) : draw_(std::move(draw)) {}

    void PresentImplementation() override;
    void FocusOut(bool willDismiss) override;

private:
    void DrawSoon();
    void Draw();

    std::function<void()> draw_;
    bool isDue_ = false, follows_ = false, hasLeft_ = false;
};

inline void KeepDrawn(Controller& screen, std::function<void()> draw) {
    screen.AddComponent<KeptDrawing>(std::move(draw));
}

}  // namespace ui
