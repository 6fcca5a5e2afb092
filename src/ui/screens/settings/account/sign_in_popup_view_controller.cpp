/*
 * Takes a name and a phrase in a popup. Changes to either field and the show button lead to Draw,
 * which validates both fields and keeps the result in the type of the sign-in button; OnSignIn
 * reads it from there. The caller sets the title with Setup, waits for the answer and then reads
 * Typed.
 */
#include "ui/screens/settings/account/sign_in_popup_view_controller.h"

#include "ui/components/input/smart_input_field.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(SignInPopupView, CanvasView, title, nameField, phraseField, showButton, signInButton)
SCREEN(SignInPopupViewController, "SignInPopupView")

SignInPopupViewController::SignInPopupViewController(SignInPopupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    view.nameField->Setup({.Placeholder = "sign_in_name", .MinCharacters = 3, .MaxCharacters = 80, .AutoFocus = true});
    view.phraseField->Setup(
        {.Placeholder = "sign_in_phrase", .MinCharacters = 8, .MaxCharacters = 40, .ShowClearButton = false});
    Listen(view.nameField->inputField->OnChanged(), [this] { Draw(); });
    Listen(view.phraseField->inputField->OnChanged(), [this] { Draw(); });
    // Done on the keyboard goes the same way as the button, so incomplete input is stopped there
    // too.
    Listen(view.phraseField->OnKeyboard(), [this](KeyboardStatus status) {
        if (status == KeyboardStatus::Done) OnSignIn();
    });
    OnClick(view.showButton, [this] {
        isPhraseShown_ = !isPhraseShown_;
        Draw();
    });
    OnClick(view.signInButton, &SignInPopupViewController::OnSignIn);
    // Without this first call the button's type and the hidden phrase would wait for the first
    // change.
    Draw();
}

void SignInPopupViewController::Setup(std::string_view providerName) {
    view_->title->SetKey(providerName);
}

services::SignInWindow::Typed SignInPopupViewController::Typed() const {
    return {view_->nameField->InputText(), view_->phraseField->InputText()};
}

void SignInPopupViewController::Draw() {
    view_->nameField->ValidateInput();
    view_->phraseField->ValidateInput();
    const bool isComplete = view_->nameField->IsInputValid() && view_->phraseField->IsInputValid();
    view_->signInButton->SetType(isComplete ? ButtonType::Primary : ButtonType::Disabled);
    view_->phraseField->inputField->SetSecret(!isPhraseShown_);
}

void SignInPopupViewController::OnSignIn() {
    // A disabled button can still bring the player here, and a tip explains why nothing is sent.
    if (view_->signInButton->Type() == ButtonType::Disabled) return Tips().ShowAlertMessageTip("sign_in_incomplete");
    Answer(true);
}

}  // namespace ui
