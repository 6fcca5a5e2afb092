/*
 * Draws a button from its role, icon, icon text and selection. The setters store their value and
 * end in UpdateVisuals, which fills the optional parts that exist, picks a table row for the
 * current state and applies it. Nothing is patched piecemeal, so the setters may be called in any
 * order.
 */
#include "ui/components/buttons/smart_button.h"

#include "engine/assets/assets.h"
#include "engine/views/element.h"
#include "ui/components/sound.h"
#include "ui/components/theme_color.h"

namespace ui {

using namespace engine;

void SmartButton::SetType(ButtonType type) {
    buttonType_ = type;
    UpdateVisuals();
}

void SmartButton::SetIcon(SpriteRef sprite) {
    iconContent_ = std::move(sprite);
    UpdateVisuals();
}

void SmartButton::SetIconKey(std::string_view spriteKey) {
    SetIcon(spriteKey.empty() ? nullptr : Assets::Current().GetSprite(spriteKey));
}

void SmartButton::SetIconText(std::string_view content) {
    iconTextContent_ = content;
    UpdateVisuals();
}

void SmartButton::SetSelected(bool selected) {
    isSelected_ = selected;
    UpdateVisuals();
}

void SmartButton::SetNotificationBadgeType(metagame::BadgeType type, const std::string& key) {
    if (badge) badge->SetNotificationBadgeType(type, key);
}

void SmartButton::Setup(const std::string& tabName, SpriteRef tabSprite, std::optional<std::uint32_t> clickAudio,
                        metagame::BadgeType badgeType, const std::string& badgeKey, std::function<void()> onClick) {
    buttonType_ = ButtonType::Tab;
    clickAudio_ = clickAudio;
    iconTextContent_ = tabSprite ? tabName : "";
    iconContent_ = std::move(tabSprite);
    // tabSprite has been moved from, so the test reads iconContent_. With an icon the name goes to
    // the icon's label, without one to the main label. SetKey also redraws, so it has to follow
    // the fields above.
    SetKey(iconContent_ ? "" : tabName);
    OnClick().Clear();
    if (onClick) OnClick().Add(std::move(onClick));
    SetNotificationBadgeType(badgeType, badgeKey);
}

void SmartButton::SetVisible(bool visible) {
    // A hidden tab loses its selection, so it doesn't come back selected when it is shown again.
    if (!visible) SetSelected(false);
    Widget::SetVisible(visible);
}

void SmartButton::UpdateVisuals() {
    BasicButton::UpdateVisuals();
    if (image) {
        image->SetVisible(iconContent_ != nullptr);
        image->SetSprite(iconContent_);
    }
    if (iconLabel) iconLabel->SetKey(iconTextContent_);
    if (iconContainer) iconContainer->SetActive(iconContent_ || !iconTextContent_.empty());
    if (buttonType_ != ButtonType::None) ApplyConfig(CurrentConfig());
}

const ButtonConfig& SmartButton::CurrentConfig() const {
    const ButtonConfig& own = GetConfigForType(buttonType_);
    // Disabled is tested before selected: a Tab that is both gets the grey TabDisabled and not the
    // blue TabSelected.
    if (!IsInteractable() && own.DisabledState != ButtonType::None) return GetConfigForType(own.DisabledState);
    if (isSelected_ && own.SelectedState != ButtonType::None) return GetConfigForType(own.SelectedState);
    return own;
}

void SmartButton::ApplyConfig(const ButtonConfig& config) {
    const Color ink = ThemeColor("ink");
    const Color content = config.DarkContent ? ink : Color{1, 1, 1, 1};
    for (foundation::SmartText* each : {label.Get(), iconLabel.Get()}) {
        if (!each) continue;
        each->Restyle([&](TextStyle& style) {
            style.color = content;
            // Dark text gets alpha 0, which makes its outline and shadow invisible; white text
            // gets them in full ink.
            style.outlineColor = style.shadowColor = ink.WithAlpha(config.DarkContent ? 0 : 1);
        });
    }
    // Only the white icons take the text's colour: a coin stays golden.
    if (image && iconContent_ && config.Type != ButtonType::NoBgSquare) {
        image->SetColor(iconContent_->name.starts_with("icon") ? content : Color{1, 1, 1, 1});
    }
    if (background) {
        // A round button with the face "Orange" uses "buttonRoundOrange". An empty face names no
        // sprite, so the picture is switched off instead.
        background->SetEnabled(!config.Face.empty());
        if (!config.Face.empty())
            background->SetSpriteKey(std::string(round ? "buttonRound" : "button").append(config.Face));
    }
    // The mark follows the selection itself, even while the disabled look is shown; the highlights
    // follow the chosen row.
    if (selectedMark) selectedMark->SetActive(isSelected_);
    if (highlights) highlights->SetActive(config.HasHighlight);
}

void SmartButton::PlayClickAudio() {
    // A sound given to Setup goes before the one from the view file.
    PlaySound(clickAudio_.value_or(onClickSound.Value));
}

ELEMENT(SmartButton, BasicButton, background, image, iconLabel, iconContainer, selectedMark, highlights, badge, round,
        SetType, SetIcon, SetIconText, SetSelected)

}  // namespace ui
