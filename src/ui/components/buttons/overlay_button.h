#pragma once

#include "engine/ui/button.h"

namespace ui {

// The shade behind a popup: a tap on it is a tap on the close button, as long as that can be seen.
class OverlayButton final : public engine::Button {
public:
    // The button, or an element around it.
    engine::OptionalRef<engine::Node> closeButtonToMimic;

    void OnPointerClick(const engine::PointerEvent& event) override;
    bool OnlyLeaves() const override { return !waitsForPause; }
};

}  // namespace ui
