/*
 * Shows a heading, a text and up to two optional buttons, and lets one of those buttons stand in
 * for the back key. The constructors attach the listeners once; Setup then stores the button data
 * that these listeners read at each press. Setup comes first and the extras after it, because it
 * hides the fine print and the emblem and clears the failure mark.
 */
#include "ui/framework/popups/generic_popup.h"

#include "ui/components/buttons/overlay_button.h"
#include "ui/components/frames/frame.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(GenericPopupView, CanvasView, headingText, descriptionText, finePrintText, leftButton, rightButton, closeButton,
        emblem, rememberMeToggle, rememberMePanel, infoFooter)
SCREEN(GenericPopupViewController, "GenericPopupView")

namespace {

bool Has(BackBehaviour flags, BackBehaviour flag) {
    // True when the two share a bit: ShowCloseButton | UseButton1 is 9, and 9 & 8 gives 8, but 9 &
    // 2 gives 0. PreventDismiss is 0 and so matches nothing.
    return (static_cast<int>(flags) & static_cast<int>(flag)) != 0;
}

void ShowButton(SmartButton& button, const std::optional<ButtonData>& data) {
    button.SetVisible(data.has_value());
    // Without data the button is only hidden and keeps its former look.
    if (!data) return;
    button.SetType(data->Type);
    button.SetKey(data->Text);
    button.SetIconKey(data->Icon);
    button.SetIconText(data->IconText);
}

// Takes a copy: the action may set the popup up anew.
void RunAction(std::optional<ButtonData> button) {
    if (button && button->Action) button->Action();
}

}  // namespace

GenericPopupViewController::GenericPopupViewController(GenericPopupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    ListenToButtons();
}

GenericPopupViewController::GenericPopupViewController(GenericPopupView& view) : ViewControllerOf(view) {
    ListenToButtons();
}

void GenericPopupViewController::ListenToButtons() {
    // The lambdas reach the members through this at the time of the press, so a later Setup
    // changes what a button does without listening again.
    OnClick(view_->leftButton, [this] { OnButton(first_); });
    OnClick(view_->rightButton, [this] { OnButton(second_); });
    Listen(view_->closeButton->OnClick(), &ViewController::OnBackButton);
    // A tap beside the popup counts also while there is no close button for the shade to press.
    Node& shade = *view_->Owner().GetInChildren<Frame>(true)->shade;
    shade.Get<OverlayButton>()->closeButtonToMimic = {};
    Listen(shade.Add<Button>().OnClick(), &ViewController::OnBackButton);
}

void GenericPopupViewController::Setup(std::string_view heading, std::string_view description,
                                       BackBehaviour backBehaviour, std::optional<ButtonData> firstButton,
                                       std::optional<ButtonData> secondButton) {
    // Stored before the buttons are shown, since the parameters are empty shells after the move
    // and ShowButton has to read the members.
    first_ = std::move(firstButton);
    second_ = std::move(secondButton);
    backBehaviour_ = backBehaviour;
    view_->headingText->SetKey(heading);
    view_->descriptionText->SetKey(description);
    ShowButton(*view_->leftButton, first_);
    ShowButton(*view_->rightButton, second_);
    view_->closeButton->SetVisible(Has(backBehaviour, BackBehaviour::ShowCloseButton));
    view_->finePrintText->SetVisible(false);
    view_->emblem->SetVisible(false);
    view_->tellsOfFailure = false;
}

void GenericPopupViewController::SetupFinePrint(std::string_view text) {
    view_->finePrintText->SetVisible(true);
    view_->finePrintText->SetKey(text);
}

void GenericPopupViewController::ShowEmblem(std::string_view spriteKey) {
    view_->emblem->SetVisible(true);
    view_->emblem->SetSpriteKey(spriteKey);
}

void GenericPopupViewController::ShowInfoFooter(bool show) {
    view_->infoFooter->SetActive(show);
}

void GenericPopupViewController::ShowRememberMeToggle(std::function<void(bool)> callback) {
    view_->rememberMePanel->SetActive(true);
    rememberMe_ = std::move(callback);
}

void GenericPopupViewController::BackButtonImplementation() {
    // The first button wins when both flags are set; with neither, going back does nothing. This
    // path skips OnButton, so the remember-me callback isn't told.
    if (Has(backBehaviour_, BackBehaviour::UseButton1))
        RunAction(first_);
    else if (Has(backBehaviour_, BackBehaviour::UseButton2))
        RunAction(second_);
}

void GenericPopupViewController::OnButton(const std::optional<ButtonData>& button) {
    RunAction(button);
    if (rememberMe_) rememberMe_(view_->rememberMeToggle->IsOn());
}

}  // namespace ui
