#pragma once

#include <functional>

#include "ui/framework/view_controller_component.h"

namespace ui {

// Closes its screen when that is on top and the player has no guild; several such screens go one after the other. The
// first of them tells a player who didn't leave by choice.
class CheckHasGuildComponent final : public ViewControllerComponent {
public:
    explicit CheckHasGuildComponent(UIContext& context);

    void FocusIn() override;

private:
    Task<> CheckHasGuild();
};

}  // namespace ui
