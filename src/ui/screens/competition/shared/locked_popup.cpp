/*
 * Makes a generic popup with one OK button, stacks it on the given screen and waits for that to
 * finish.
 */
#include "ui/screens/competition/shared/locked_popup.h"

#include "ui/framework/popups/generic_popup.h"
#include "ui/framework/popups/screens.h"
#include "ui/framework/screen.h"

namespace ui {

Task<> ShowLockedPopup(Controller& screen, std::string title, std::string message, std::string emblem) {
    const auto popup = co_await CreateGenericPopupViewController(screen.Factory(), screen.DismissCancellationToken());
    // Going back counts as pressing OK. The button keeps a plain pointer.
    popup->Setup(title, message, BackBehaviour::UseButton1,
                 ButtonData::PrimaryButton("btn_ok", [shown = popup.Get()] { shown->Close(); }));
    popup->ShowEmblem(emblem);
    co_await screen.PresentStackPopup(popup);
}

}  // namespace ui
