#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/picture.h"
#include "ui/components/badges/notification_badge.h"
#include "ui/components/buttons/basic_button.h"
#include "ui/components/tabs/i_tab_bar_button_view.h"
#include "ui/components/tabs/tab_bar_ripple.h"

namespace ui {

// A button in a row of tabs. The view files TabBarButtonWithIcon and TabBarButtonWithoutIcon are this class.
class TabBarButton : public BasicButton, public ITabBarButtonView {
public:
    engine::Ref<TabBarRipple> ripple;
    engine::Ref<NotificationBadge> notificationBadge;
    engine::Ref<engine::CanvasGroup> selectedLook;
    engine::OptionalRef<engine::Picture> imageIcon;
    engine::Color selectedColor, unselectedColor;  // of the label and a white icon

    bool IsSelected() const { return selected_; }

    bool IsNotificationBadgeActive() const override { return notificationBadge->IsLit(); }
    engine::RectTransform& LayoutRect() const override { return Box(); }
    engine::RectTransform& NotificationBadgeLayoutRect() const override { return notificationBadge->Box(); }
    void Setup(const std::string& tabName, engine::SpriteRef tabSprite, std::optional<std::uint32_t> clickAudio,
               metagame::BadgeType badgeType, const std::string& badgeKey, std::function<void()> onClick) override;
    void SetIcon(engine::SpriteRef sprite) override;
    void SetSelected(bool selected) override;
    void SetVisible(bool visible) override;
    void SetBadgeType(metagame::BadgeType badgeType, const std::string& badgeKey) override;

    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

protected:
    // From 0, not selected, to 1.
    virtual void ShowSelection(float share);
    float Selection() const { return selectedLook->Alpha(); }

private:
    bool selected_ = false;
    engine::OwnedTween change_;
};

// In the hub's bar the selected icon rises and makes room for its name.
class TabBarButtonMainHub final : public TabBarButton {
public:
    engine::Ref<engine::RectTransform> imageRoot;
    float rise = 0, growth = 0;

    // Dims the button of a tab that the player hasn't unlocked.
    void SetOnboardingBlocked(bool blocked);

private:
    void ShowSelection(float share) override;

    bool onboardingBlocked_ = false;
};

}  // namespace ui
