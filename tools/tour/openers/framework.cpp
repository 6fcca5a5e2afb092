/*
 * Opens two general popups with texts from the localization: a long guide to scroll and a notice
 * with a single button.
 */
#include "tour/playtest/opener.h"
#include "ui/framework/popups/generic_popup.h"
#include "ui/framework/popups/info_popup.h"
#include "ui/framework/popups/screens.h"

namespace tour {
namespace {

// Longer than the popup is high, which no real guide is in English.
const Opener guide("Guide", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const auto popup = co_await CreateInfoPopupViewController(factory);
    std::string text = foundation::Localize("power_description");
    // One description and twelve messages, with an empty line before each message.
    for (int i = 0; i < 12; ++i) text += "\n\n" + foundation::Localize("error_connection_message");
    popup->AddTabInfo("notice", text);
    co_return popup;
});

const Opener notice("Notice", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const auto popup = co_await CreateGenericPopupViewController(factory);
    // The button captures what Get() returns by value, as the local popup is gone when the button
    // is pressed.
    popup->Setup("notice", "season_has_finished", ui::BackBehaviour::UseButton1,
                 ui::ButtonData::PrimaryButton("btn_ok", [screen = popup.Get()] { screen->Answer(true); }));
    co_return popup;
});

}  // namespace
}  // namespace tour
