/*
 * Passes on the factory's task for the redemption code popup as it is.
 */
#include "tour/playtest/opener.h"

namespace tour {

const Opener redemptionCode("RedemptionCode", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    return factory.CreateRedemptionCodePopupViewController();
});

}  // namespace tour
