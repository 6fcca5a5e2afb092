#pragma once

#include <memory>
#include <string>

#include "ui/framework/screen_ptr.h"

namespace ui {

// The popups that every screen needs. Texts are keys or finished texts. A popup that goes away without a press has
// answered no; when the token is cancelled, the popup goes and the wait is cancelled.
class PopupShower : public Lifetime {
public:
    explicit PopupShower(UIContext& context);

    Task<bool> ShowConfirmationPopup(std::string message, CancellationToken token = {});
    Task<bool> ShowConfirmationPopup(std::string title, std::string message, CancellationToken token = {});
    Task<bool> ShowConfirmationPopup(std::string title, std::string message, std::string buttonCancelText,
                                     std::string buttonConfirmText, CancellationToken token = {});
    // Without a message it says that something went wrong.
    Task<> ShowErrorPopup(std::string message, CancellationToken token = {});
    Task<> ShowInfoPopup(std::string message, std::string button = "error_generic_button",
                         CancellationToken token = {});
    // True only when the player can pay, and wants to.
    Task<bool> ShowSpendCurrencyPopup(std::string message, std::shared_ptr<metagame::IItem> cost,
                                      CancellationToken token = {});
    // Stays until the token is cancelled, and has left the stack when that call returns. Always ends cancelled.
    Task<> ShowLoadingPopup(CancellationToken token);

private:
    Task<> ShowMessage(bool isFailure, std::string message, std::string button, CancellationToken token);
    Task<bool> Ask(ScreenPtr<> popup, CancellationToken token);

    UIContext& context_;
};

}  // namespace ui
