#include "ui/components/input/open_hyperlink.h"

#include "engine/device/device.h"
#include "engine/device/platform.h"
#include "engine/ui/label.h"
#include "engine/views/element.h"

namespace ui {

void OpenHyperlink::OnCreated() {
    if (auto* label = Owner().Get<Label>()) label->SetTouchable(true);
}

void OpenHyperlink::OnPointerClick(const PointerEvent& event) {
    const auto* label = Owner().Get<Label>();
    if (const std::string* link = label ? label->LinkAt(event.position) : nullptr) {
        Device::Current().Platform().OpenLink(*link);
    }
}

ELEMENT(OpenHyperlink, Widget)

}  // namespace ui
