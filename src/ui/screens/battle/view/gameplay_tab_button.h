#pragma once

#include <functional>

#include "ui/components/buttons/smart_button.h"
#include "ui/framework/forward.h"

namespace ui {

// A small button for a battle that has to rest after it was used.
class GameplayTabButton final : public Widget {
public:
    Ref<SmartButton> tabButton;
    Ref<Picture> cooldownImage;

    void SetSelected(bool selected) { tabButton->SetSelected(selected); }
    bool InCooldown() const { return cooldownImage->IsVisible(); }
    // Ignored while it rests. It runs at the game's speed, also through a pause.
    void DoCooldownAnimation(float duration, std::function<void()> onComplete);
};

}  // namespace ui
