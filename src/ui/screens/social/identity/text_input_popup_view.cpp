/*
 * Fills a popup with one question and raises Confirmed with the typed text. The button and the
 * keyboard both end in OnConfirmButtonClicked, so the check of the input can't be passed by.
 */
#include "ui/screens/social/identity/text_input_popup_view.h"

#include "ui/components/frames/frame.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(TextInputPopupView, CanvasView, titleText, picture, input, confirmButton, OnConfirmButtonClicked)

void TextInputPopupView::OnCreated() {
    CanvasView::OnCreated();
    keyboard_ = input->OnKeyboard().Subscribe([this](KeyboardStatus status) {
        if (status == KeyboardStatus::Done) OnConfirmButtonClicked();
    });
}

void TextInputPopupView::Setup(const Question& question) {
    titleText->SetKey(question.Title);
    picture->SetSpriteKey(question.Picture);
    // The shade around the frame reacts to clicks only if the question may be closed by a click
    // beside it.
    Owner().GetInChildren<Frame>(true)->shade->Get<Button>()->SetInteractable(question.ClosesBeside);
    input->Setup({.Text = question.Text,
                  .Placeholder = question.Placeholder,
                  .MaxCharactersMessage = question.MaxCharactersMessage,
                  .MinCharacters = question.MinCharacters,
                  .MaxCharacters = question.MaxCharacters,
                  .SelectTextOnFirstFocus = true,
                  .EnableSpecialCharacters = false});
}

void TextInputPopupView::OnConfirmButtonClicked() {
    // An invalid text raises nothing, so listeners needn't check the length again and the popup
    // stays as it is.
    if (input->IsInputValid()) Confirmed.Raise(input->InputText());
}

}  // namespace ui
