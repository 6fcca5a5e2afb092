#include "tour/playtest/opener.h"
#include "ui/screens/store/contextual/contextual_offers_popup_view_controller.h"

namespace tour {

const Opener flexibleDeal("FlexibleDeal", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const auto carousel = co_await factory.CreateContextualOffersPopupViewController();
    carousel->SetInitialContextualDeal("context_stage_44");
    co_return carousel;
});

}  // namespace tour
