#pragma once

#include "ui/framework/forward.h"

namespace ui {

class Controller;

// A part of a screen that follows its steps. Parts come before the screen's own hook when it is presented or gains the
// focus, and after it when it loses the focus or is dismissed.
class IViewControllerComponent {
public:
    virtual ~IViewControllerComponent() = default;

    virtual void OnAdded(Controller& /*owner*/) {}
    virtual void PresentImplementation() {}
    virtual void DismissImplementation() {}
    virtual void FocusIn() {}
    virtual void FocusOut(bool /*willDismiss*/) {}
};

}  // namespace ui
