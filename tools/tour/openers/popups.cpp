#include "tour/playtest/opener.h"
#include "ui/framework/popups/info_popup.h"

namespace tour {

const Opener infoWithText("InfoWithText", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const auto popup = co_await factory.CreateInfoPopupViewController();
    popup->AddTabInfo("error_generic", "error_generic_desc");
    co_return popup;
});

}  // namespace tour
