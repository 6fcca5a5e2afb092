#pragma once

#include "engine/ui/pointer.h"
#include "engine/ui/widget.h"

namespace ui {

using namespace engine;

// Opens the link that is pressed in the label beside it: <Label with="OpenHyperlink" key="terms"/>.
class OpenHyperlink final : public Widget, public PressHandler {
public:
    void OnCreated() override;
    void OnPointerClick(const PointerEvent& event) override;
};

}  // namespace ui
