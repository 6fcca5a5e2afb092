#include "tour/playtest/opener.h"
#include "ui/screens/popups/consume/use_time_consumables_popup_view_controller.h"

namespace tour {

// With a cost that stays the same whatever the heroes' levels cost.
const Opener topUp("TopUp", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const auto popup = co_await factory.CreateUseTimeConsumablesPopupViewController();
    popup->Setup({{"soft", 60000}, {"hero-exp", 100}},
                 {"timeconsumable_soft_2h", "timeconsumable_soft_8h", "timeconsumable_hero-exp_2h"});
    co_return popup;
});

}  // namespace tour
