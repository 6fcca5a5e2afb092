#pragma once

#include <functional>
#include <string>

#include "engine/ui/input_field.h"
#include "ui/components/buttons/smart_button.h"

namespace ui {

// A field to write in, with rules for its length and letters, a note below it and a button that empties it.
class SmartInputField final : public engine::Widget {
public:
    struct ValidateInputInfo {
        std::string Text;  // without blanks around it
        std::int32_t TextSize = 0;
        bool IsInputValid = false;
    };
    struct Options {
        std::string Text{};
        std::string Placeholder{};
        // Gets the maximum as {0}. Empty: there is no room for messages below the field.
        std::string MaxCharactersMessage = "input_max_characters";
        std::int32_t MinCharacters = 0, MaxCharacters = 0;  // 0: no bound
        bool AutoFocus = false;
        bool ClearTextOnFirstFocus = false;
        bool SelectTextOnFirstFocus = false;  // what is typed then replaces it
        bool EnableSpecialCharacters = true;  // otherwise letters, digits and single blanks only
        bool ShowClearButton = true;
        std::function<void()> OnClearClicked{};
        std::function<void(const ValidateInputInfo&)> OnInputValidated{};
    };

    engine::Ref<engine::InputField> inputField;
    engine::Ref<engine::Node> clearButton;
    engine::OptionalRef<foundation::SmartText> inputFooterText;
    // Looks disabled while the text isn't valid: submitButton="idOfAButton".
    engine::OptionalRef<SmartButton> submitButton;

    void Setup(Options options);
    std::string InputText() const;
    void SetInputText(std::string_view text);
    void ClearInputText();
    bool IsInputValid() const { return isInputValid_; }
    std::int32_t MinCharacters() const { return options_.MinCharacters; }
    std::int32_t MaxCharacters() const { return options_.MaxCharacters; }
    bool HasMinCharacters() const { return MinCharacters() > 0; }
    bool HasMaxCharacters() const { return MaxCharacters() > 0; }
    engine::ViewEvent<engine::KeyboardStatus>& OnKeyboard() { return inputField->OnKeyboard(); }

    void ValidateInput();
    void OnClear();
    void OnFocus();
    void OnEnabled() override;
    void OnStart() override;
    void OnDisabled() override { check_ = {}; }

private:
    bool Accepts(std::string_view before, char32_t character) const;
    void ShowFooter(std::int32_t size, bool isLongEnough);

    Options options_;
    std::optional<ButtonType> submitButtonType_;
    bool isInputValid_ = false, isFirstFocus_ = false, isClearButtonVisible_ = false;
    engine::Subscription check_;
};

}  // namespace ui
