#include "ui/components/input/smart_input_field.h"

#include <algorithm>
#include <cmath>

#include "engine/core/utf8.h"
#include "engine/text/font.h"
#include "engine/views/element.h"
#include "foundation/util/character_class.h"
#include "foundation/util/text_case.h"
#include "ui/components/colors.h"

namespace ui {

using namespace engine;

namespace {

std::string WithoutOuterBlanks(std::string_view text) {
    const auto isBlank = [](char32_t c) { return foundation::IsSpaceSeparator(c) || (c >= '\t' && c <= '\r'); };
    std::u32string characters = ToCharacters(text);
    while (!characters.empty() && isBlank(characters.back())) characters.pop_back();
    characters.erase(characters.begin(), std::ranges::find_if_not(characters, isBlank));
    return FromCharacters(characters);
}

// As the server counts: what lies beyond the basic plane, such as an emoji, is two.
std::int32_t Utf16Size(std::string_view text) {
    std::int32_t size = 0;
    for (const char32_t character : ToCharacters(text)) size += character > 0xFFFF ? 2 : 1;
    return size;
}

}  // namespace

void SmartInputField::Setup(Options options) {
    options_ = std::move(options);
    inputField->SetLimit(std::max(options_.MaxCharacters, 0));
    inputField->SetTextSilently(options_.Text);
    if (!options_.Placeholder.empty()) inputField->placeholder->Get<Label>()->SetKey(options_.Placeholder);
    isFirstFocus_ = true;
    if (options_.AutoFocus && ActiveAndEnabled()) inputField->Activate();
    ValidateInput();
}

void SmartInputField::OnEnabled() {
    check_ = inputField->OnCheck().Subscribe([this](std::string_view before, char32_t character, bool& accepted) {
        accepted = accepted && Accepts(before, character);
    });
}

// A screen is set up before it is shown, and its fields are there a moment after this one.
void SmartInputField::OnStart() {
    if (options_.AutoFocus && isFirstFocus_) inputField->Activate();
}

std::string SmartInputField::InputText() const {
    return WithoutOuterBlanks(inputField->Text());
}

void SmartInputField::SetInputText(std::string_view text) {
    inputField->SetText(WithoutOuterBlanks(text));
}

void SmartInputField::ClearInputText() {
    isClearButtonVisible_ = false;
    inputField->SetText("");
    clearButton->SetActive(false);
}

void SmartInputField::OnClear() {
    // The player writes something else now; a word that is being composed goes, too.
    inputField->Deactivate();
    ClearInputText();
    inputField->Activate();
    if (const auto cleared = options_.OnClearClicked) cleared();
}

void SmartInputField::OnFocus() {
    if (!std::exchange(isFirstFocus_, false)) return;
    if (options_.SelectTextOnFirstFocus) inputField->Select(0, CharacterCount(inputField->Text()));
    if (!options_.ClearTextOnFirstFocus) return;
    inputField->SetTextSilently("");
    ValidateInput();
}

void SmartInputField::ValidateInput() {
    const std::string text = InputText();
    const std::int32_t size = Utf16Size(text);
    const bool isLongEnough = !HasMinCharacters() || (size >= MinCharacters() && !foundation::IsBlank(text));
    isInputValid_ = isLongEnough && (!HasMaxCharacters() || size <= MaxCharacters());
    ShowFooter(size, isLongEnough);
    if (submitButton) {
        if (!submitButtonType_) submitButtonType_ = submitButton->Type();
        submitButton->SetType(isInputValid_ ? *submitButtonType_ : ButtonType::Disabled);
    }
    isClearButtonVisible_ |= !inputField->Text().empty();
    clearButton->SetActive(options_.ShowClearButton && isClearButtonVisible_);
    if (const auto validated = options_.OnInputValidated) validated({text, size, isInputValid_});
}

void SmartInputField::ShowFooter(std::int32_t size, bool isLongEnough) {
    if (!inputFooterText) return;
    if (!isLongEnough && !options_.MaxCharactersMessage.empty()) {
        inputFooterText->SetText(foundation::Localize("input_min_characters", MinCharacters()));
        return inputFooterText->SetColor(Colors::UI::DarkGray);
    }
    const bool nearLimit = HasMaxCharacters() && size >= std::lrint(static_cast<float>(MaxCharacters()) * 0.6f);
    // A blank keeps the footer's place.
    inputFooterText->SetText(nearLimit ? foundation::Localize(options_.MaxCharactersMessage, MaxCharacters()) : " ");
    inputFooterText->SetColor(size >= MaxCharacters() ? Colors::Text::Red : Colors::UI::DarkGray);
}

bool SmartInputField::Accepts(std::string_view before, char32_t character) const {
    if (options_.EnableSpecialCharacters) return true;
    if (foundation::IsSpaceSeparator(character)) {
        return before.empty() || !foundation::IsSpaceSeparator(ToCharacters(before).back());
    }
    return foundation::IsLetterOrDigit(character) && inputField->label->Style().font->CanDraw(character);
}

ELEMENT(SmartInputField, Widget, inputField, clearButton, inputFooterText, submitButton, ValidateInput, OnClear,
        OnFocus)

}  // namespace ui
