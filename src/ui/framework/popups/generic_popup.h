#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/ui/toggle.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/framework/view_controller.h"

namespace ui {

// What the back key, the close button and a tap beside a generic popup do.
enum class BackBehaviour { PreventDismiss = 0, UseButton1 = 1, UseButton2 = 2, ShowCloseButton = 8 };
constexpr BackBehaviour operator|(BackBehaviour a, BackBehaviour b) {
    return static_cast<BackBehaviour>(static_cast<int>(a) | static_cast<int>(b));
}

// A button of a generic popup. It closes nothing by itself: its action decides.
struct ButtonData {
    using Callback = std::function<void()>;

    static ButtonData PrimaryButton(std::string text, Callback action, std::string icon = {},
                                    std::string iconText = {}) {
        return {ButtonType::Primary, std::move(text), std::move(action), std::move(icon), std::move(iconText)};
    }
    static ButtonData SecondaryButton(std::string text, Callback action, std::string icon = {},
                                      std::string iconText = {}) {
        return {ButtonType::Secondary, std::move(text), std::move(action), std::move(icon), std::move(iconText)};
    }
    static ButtonData TertiaryButton(std::string text, Callback action, std::string icon = {},
                                     std::string iconText = {}) {
        return {ButtonType::Tertiary, std::move(text), std::move(action), std::move(icon), std::move(iconText)};
    }

    ButtonType Type;
    std::string Text;
    Callback Action;
    std::string Icon;  // the key of a sprite
    std::string IconText;
};

class GenericPopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> headingText, descriptionText, finePrintText;
    Ref<SmartButton> leftButton, rightButton;
    Ref<Button> closeButton;
    Ref<Picture> emblem;
    Ref<Toggle> rememberMeToggle;
    Ref<Node> rememberMePanel, infoFooter;
    bool tellsOfFailure = false;
};

// A heading, a text and up to two buttons.
class GenericPopupViewController : public ViewControllerOf<GenericPopupView> {
public:
    GenericPopupViewController(GenericPopupView& view, UIContext& context);
    explicit GenericPopupViewController(GenericPopupView& view);

    // Texts are keys or finished texts. May be called again; what else was shown is hidden then.
    void Setup(std::string_view heading, std::string_view description, BackBehaviour backBehaviour,
               std::optional<ButtonData> firstButton, std::optional<ButtonData> secondButton = {});
    void SetupFinePrint(std::string_view text);
    // A picture above the text.
    void ShowEmblem(std::string_view spriteKey);
    // It tells that something went wrong, so nothing else need (IsFailureShown).
    void MarkAsFailure() { view_->tellsOfFailure = true; }
    void ShowInfoFooter(bool show);
    // Told what the box says when one of the two buttons is pressed.
    void ShowRememberMeToggle(std::function<void(bool)> callback);

protected:
    void BackButtonImplementation() override;

private:
    void ListenToButtons();
    void OnButton(const std::optional<ButtonData>& button);

    std::optional<ButtonData> first_, second_;
    BackBehaviour backBehaviour_ = BackBehaviour::PreventDismiss;
    std::function<void(bool)> rememberMe_;
};

}  // namespace ui
