#pragma once

#include <string>

#include "engine/ui/picture.h"
#include "ui/components/input/smart_input_field.h"
#include "ui/framework/view.h"

namespace ui {

// Asks for one short line of letters, digits and single blanks.
class TextInputPopupView final : public CanvasView {
public:
    struct Question {
        std::string Title, Picture, Text, Placeholder, MaxCharactersMessage;
        std::int32_t MinCharacters = 0, MaxCharacters = 0;
        bool ClosesBeside = true;
    };

    Ref<foundation::SmartText> titleText;
    Ref<Picture> picture;
    Ref<SmartInputField> input;
    Ref<SmartButton> confirmButton;

    // By the button or the keyboard, and only with a valid text, which has no blanks around it.
    Event<const std::string&> Confirmed;

    void Setup(const Question& question);

    void OnConfirmButtonClicked();
    void OnCreated() override;

private:
    Subscription keyboard_;
};

}  // namespace ui
