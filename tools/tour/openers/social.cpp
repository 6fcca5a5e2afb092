#include "tour/playtest/opener.h"
#include "ui/screens/social/profile/profile_more_options_popup_view_controller.h"

namespace tour {

const Opener redemptionCode("RedemptionCode", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    return factory.CreateRedemptionCodePopupViewController();
});

const Opener moreOptions("MoreOptions", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const auto popup = co_await factory.CreateProfileMoreOptionsPopupViewController();
    popup->Setup({{"btn_yes", ui::ButtonType::Secondary, []() -> engine::Task<bool> { co_return true; }},
                  {"btn_no", ui::ButtonType::Tertiary, []() -> engine::Task<bool> { co_return false; }}});
    co_return popup;
});

}  // namespace tour
