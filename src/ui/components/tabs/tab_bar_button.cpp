/*
 * Draws a tab's button, with its selected state held as one share between 0 and 1. SetSelected
 * animates that share, and ShowSelection turns each value into opacity, colours and, in the hub's
 * bar, height and size. The alpha of selectedLook doubles as the stored share: Selection reads it
 * back whenever a new icon or a block means the look must be drawn again.
 */
#include "ui/components/tabs/tab_bar_button.h"

#include "engine/views/element.h"

namespace ui {

using namespace engine;

void TabBarButton::Setup(const std::string& tabName, SpriteRef tabSprite, std::optional<std::uint32_t> clickAudio,
                         metagame::BadgeType badgeType, const std::string& badgeKey, std::function<void()> onClick) {
    onClickSound = {clickAudio.value_or(0)};
    // A button may be set up again, and the callback of the earlier tab must not run along with
    // the new one.
    OnClick().Clear();
    if (onClick) OnClick().Add(std::move(onClick));
    SetKey(tabName);
    SetBadgeType(badgeType, badgeKey);
    selected_ = false;
    SetIcon(std::move(tabSprite));
    ShowSelection(0);
}

void TabBarButton::SetIcon(SpriteRef sprite) {
    if (!imageIcon) return;
    // Tested before the next line moves the sprite away.
    imageIcon->SetVisible(sprite != nullptr);
    imageIcon->SetSprite(std::move(sprite));
    ShowSelection(Selection());
}

void TabBarButton::SetSelected(bool selected) {
    selected_ = selected;
    // Starts from the share on the screen, so a change of mind at 0.3 turns back from 0.3 without
    // a jump.
    change_ = Animate<float>(*this, Selection(), selected ? 1 : 0, 0.4f, [this](float share) { ShowSelection(share); })
                  .Ease(Ease::OutQuint)
                  .Unscaled();
}

void TabBarButton::SetVisible(bool visible) {
    if (!visible) SetSelected(false);
    Widget::SetVisible(visible);
}

void TabBarButton::SetBadgeType(metagame::BadgeType badgeType, const std::string& badgeKey) {
    notificationBadge->SetNotificationBadgeType(badgeType, badgeKey);
}

void TabBarButton::OnPointerDown(const PointerEvent& event) {
    BasicButton::OnPointerDown(event);
    // The base class decides first whether the press counts.
    if (IsPressed()) ripple->Press();
}

void TabBarButton::OnPointerUp(const PointerEvent& event) {
    BasicButton::OnPointerUp(event);
    ripple->Release();
}

void TabBarButton::ShowSelection(float share) {
    selectedLook->SetAlpha(share);
    const Color color = Lerp(unselectedColor, selectedColor, share);
    if (label) label->SetColor(color);
    if (imageIcon && imageIcon->GetSprite()) {
        // Sprites whose names start with "icon" take the label's colour; others are drawn in white
        // and so keep their own.
        imageIcon->SetColor(imageIcon->GetSprite()->name.starts_with("icon") ? color : Color{1, 1, 1, 1});
    }
}

void TabBarButtonMainHub::SetOnboardingBlocked(bool blocked) {
    onboardingBlocked_ = blocked;
    ShowSelection(Selection());
}

void TabBarButtonMainHub::ShowSelection(float share) {
    TabBarButton::ShowSelection(share);
    label->Owner().Get<CanvasGroup>()->SetAlpha(share);
    imageRoot->SetAnchoredPosition({0, rise * share});
    // With a growth of 0.2, the icon stands at 1.1 halfway through and at 1.2 when selected.
    const float scale = 1 + growth * share;
    imageRoot->Owner().SetScale({scale, scale, 1});
    // Comes after the base class, which has just coloured the icon and would otherwise undo the
    // dimming.
    if (onboardingBlocked_) imageIcon->SetColor(unselectedColor.WithAlpha(IsSelected() ? 1 : 0.43f));
}

ELEMENT(TabBarButton, BasicButton, ripple, notificationBadge, selectedLook, imageIcon, selectedColor, unselectedColor)
ELEMENT(TabBarButtonMainHub, TabBarButton, imageRoot, rise, growth)

}  // namespace ui
