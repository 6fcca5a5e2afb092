#pragma once

#include <vector>

#include "engine/motion/tween.h"
#include "engine/ui/label.h"
#include "engine/ui/pointer.h"
#include "ui/framework/forward.h"

namespace battle {
class IGameplayCameraController;
}

namespace ui {

// Takes the touches that nothing else wants. Whoever taps the field is told what to do instead, more with each tap.
class GameplayBackgroundView final : public Widget, public PressHandler, public DragHandler {
public:
    std::vector<Ref<Label>> errorMessages;

    // Touches count from here on.
    void Setup(battle::IGameplayCameraController& camera);
    int ClickCount() const { return clickCount_; }
    int DragCount() const { return dragCount_; }

    void OnPointerClick(const PointerEvent&) override;
    void OnBeginDrag(const PointerEvent&) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent&) override;

private:
    void ShowMessages(std::size_t count);

    Ref<battle::IGameplayCameraController> camera_;
    std::size_t currentShowing_ = 0;
    int clickCount_ = 0, dragCount_ = 0;
    OwnedTween fade_;
};

}  // namespace ui
