#pragma once

#include <optional>
#include <string>

#include "engine/ui/picture.h"
#include "ui/components/badges/notification_badge.h"
#include "ui/components/buttons/basic_button.h"
#include "ui/components/buttons/button_config.h"
#include "ui/components/tabs/i_tab_bar_button_view.h"

namespace ui {

// The game's button: its role gives it its look. Beside its text it may show an icon, a text behind that (a price), and
// a red dot. <SmartButton text="btn_collect" type="secondary" icon="iconGift" onClick="OnCollect"/>
class SmartButton : public BasicButton, public ITabBarButtonView {
public:
    engine::OptionalRef<engine::Picture> background, image;
    engine::OptionalRef<foundation::SmartText> iconLabel;
    engine::OptionalRef<engine::Node> iconContainer, selectedMark, highlights;
    engine::OptionalRef<NotificationBadge> badge;
    bool round = false;

    ButtonType Type() const { return buttonType_; }
    void SetType(ButtonType type);
    void SetIcon(engine::SpriteRef sprite) override;
    void SetIconKey(std::string_view spriteKey);
    void SetIconText(std::string_view text);
    bool IsSelected() const { return isSelected_; }
    void SetSelected(bool selected) override;
    // Does nothing for a button without a dot.
    void SetNotificationBadgeType(metagame::BadgeType type, const std::string& key = {});

    // As one of a row of tabs.
    bool IsNotificationBadgeActive() const override { return badge && badge->IsLit(); }
    engine::RectTransform& LayoutRect() const override { return Box(); }
    engine::RectTransform& NotificationBadgeLayoutRect() const override { return badge ? badge->Box() : Box(); }
    void Setup(const std::string& tabName, engine::SpriteRef tabSprite, std::optional<std::uint32_t> clickAudio,
               metagame::BadgeType badgeType, const std::string& badgeKey, std::function<void()> onClick) override;
    void SetVisible(bool visible) override;
    void SetBadgeType(metagame::BadgeType type, const std::string& key) override {
        SetNotificationBadgeType(type, key);
    }

protected:
    void UpdateVisuals() override;
    void PlayClickAudio() override;

private:
    const ButtonConfig& CurrentConfig() const;
    void ApplyConfig(const ButtonConfig& config);

    ButtonType buttonType_ = ButtonType::Primary;
    engine::SpriteRef iconContent_;
    std::string iconTextContent_;
    std::optional<std::uint32_t> clickAudio_;
    bool isSelected_ = false;
};

}  // namespace ui
