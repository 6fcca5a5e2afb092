#pragma once

#include "ui/components/buttons/basic_button.h"

namespace ui {

// On or off. <ToggleButton id="music" onToggle="OnMusic"/>, or as a box to tick <CheckButton text="…"/>
class ToggleButton final : public BasicButton {
public:
    engine::Ref<engine::Node> toggleStateOn, toggleStateOff;

    bool IsOn() const { return isOn_; }
    // Tells nobody.
    void SetState(bool on);
    engine::ViewEvent<bool>& OnToggle() { return toggled_; }

    void OnCreated() override;
    void OnPointerClick(const engine::PointerEvent& event) override;

private:
    bool isOn_ = true;
    engine::ViewEvent<bool> toggled_;
};

}  // namespace ui
