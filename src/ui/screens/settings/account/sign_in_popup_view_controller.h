#pragma once

#include <string_view>

#include "services/accounts/phrase_sign_in.h"
#include "ui/framework/view_controller.h"

namespace foundation {
class SmartText;
}

namespace ui {

class SmartButton;
class SmartInputField;

class SignInPopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> title;
    Ref<SmartInputField> nameField, phraseField;
    Ref<Button> showButton;
    Ref<SmartButton> signInButton;
};

// Asks for a name and its phrase, and answers yes when it has both.
class SignInPopupViewController final : public ViewControllerOf<SignInPopupView> {
public:
    SignInPopupViewController(SignInPopupView& view, UIContext& context);

    void Setup(std::string_view providerName);
    services::SignInWindow::Typed Typed() const;

private:
    void Draw();
    void OnSignIn();

    bool isPhraseShown_ = false;
};

}  // namespace ui
