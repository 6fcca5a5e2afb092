#pragma once

#include "engine/ui/button.h"

namespace engine {

// A button that is on or off.
class Toggle : public Button {
public:
    ViewEvent<bool>& OnToggled() { return toggled_; }

    bool IsOn() const { return on_; }
    // Tells the listeners, if it is a change.
    void SetOn(bool on);
    void SetOnSilently(bool on);

    // Seen in one of the two states only.
    OptionalRef<Node> onLook, offLook;

    void OnPointerClick(const PointerEvent& event) override;

protected:
    void ShowState() override;

private:
    ViewEvent<bool> toggled_;
    bool on_ = false;
};

}  // namespace engine
