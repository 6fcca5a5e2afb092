/*
 * Opens the contextual offers popup, with the pack offer for chapter 1 chosen as the first one
 * before it is shown.
 */
#include "tour/playtest/opener.h"
#include "ui/screens/store/contextual/contextual_offers_popup_view_controller.h"
#include "ui/screens/store/screens.h"

namespace tour {

const Opener packOffer("PackOffer", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const auto carousel = co_await CreateContextualOffersPopupViewController(factory);
    carousel->SetInitialPackOffer("packoffer.campaign.chapter_1");
    co_return carousel;
});

}  // namespace tour
