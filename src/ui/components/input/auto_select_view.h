#pragma once

#include <functional>

#include "engine/motion/tween.h"
#include "ui/components/buttons/smart_button.h"

namespace ui {

// A switch that lets the game choose for the player once a bar has filled, in real time.
class AutoSelectView final : public engine::Widget {
public:
    engine::Ref<SmartButton> button;
    engine::Ref<engine::Node> cooldownContainer;
    engine::Ref<engine::RectTransform> fillImage;

    std::function<void()> OnCooldownFinished;
    std::function<void(bool)> OnAutoSelectValueChanged;

    // It stays on after the bar has filled, until it is stopped.
    bool IsCooldownActive() const { return cooldownContainer->ActiveSelf(); }
    void SetCooldownDuration(float seconds) { cooldownDuration_ = seconds; }
    void StartSelectCooldown(bool notify) { Switch(true, notify); }
    void StopSelectCooldown(bool notify) { Switch(false, notify); }

    void OnButton() { Switch(!IsCooldownActive(), true); }
    void OnDisabled() override;

private:
    void Switch(bool on, bool notify);
    void ShowFill(float progress);

    float cooldownDuration_ = 3;
    engine::OwnedTween cooldown_;
};

}  // namespace ui
