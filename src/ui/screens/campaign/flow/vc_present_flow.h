#pragma once

#include <vector>

#include "metagame/economy/currencies/currency.h"
#include "metagame/framework/result.h"
#include "ui/framework/flows/base_flow.h"
#include "ui/framework/flows/ui_flow.h"

namespace ui {

// Opens screens that need checks first: Flow().VcPresent(). Each call is done when its screen has come in, and is
// cancelled when the same call is on its way already.
class VcPresentFlow final : public BaseFlow {
public:
    using BaseFlow::BaseFlow;

    // Over the hub's compete tab. While the tower is locked the error says what opens it; the caller shows that.
    Task<metagame::Result<>> PresentWorldTower();
    // For costs that the player can't pay: offers the time consumables, if those held make up for all that is missing.
    Task<bool> TryPresentUseTimeConsumables(std::vector<metagame::Currency> costs);

private:
    Task<> PresentOnCompeteTab(ScreenPtr<> screen);
    bool IsOnCompeteTab() const;

    Locker presentingTower_, presentingConsumables_;
};

}  // namespace ui
