/*
 * Shows one Shortcut and keeps it, since the bar later compares its title, SlotHeight asks whether
 * it has an end, and Open runs its action.
 */
#include "ui/screens/hub/side_bars/side_bar_button.h"

#include <algorithm>

#include "engine/views/element.h"
#include "ui/components/theme_color.h"

namespace ui {
namespace {

constexpr float IconHeight = 108, TimerRowHeight = 36;

// These are plain white signs everywhere else; the bars have a painting of each.
constexpr std::string_view WhiteIcons[] = {"iconQuests",  "iconBag",   "iconMail",  "iconFriends",
                                           "iconRanking", "iconShare", "iconStore", "iconNavHeroes"};

}  // namespace

ELEMENT(SideBarButton, BasicButton, itemImage, disc, shine, notificationBadge, timer, Open)

void SideBarButton::Setup(Shortcut shortcut, const foundation::SafeClock& clock, std::function<void()> atEnd) {
    shortcut_ = std::move(shortcut);
    // The text goes in before the next line measures the label, so that a longer title makes a
    // taller button.
    SetKey(shortcut_.Title);
    Box().SetSize(Axis::Vertical, IconHeight + label->PreferredSize(Box().Width()).y);
    itemImage->SetSpriteKey(shortcut_.Icon + (std::ranges::count(WhiteIcons, shortcut_.Icon) ? "Colored" : ""));
    disc->SetColor(ThemeColor(shortcut_.Color));
    shine->SetVisible(shortcut_.Shines);
    notificationBadge->SetNotificationBadgeType(shortcut_.Badge, shortcut_.BadgeKey);
    timer->SetVisible(shortcut_.EndsAt.has_value());
    // Without an end time the timer is not started and `atEnd` is dropped.
    if (shortcut_.EndsAt) timer->Run(clock, *shortcut_.EndsAt, std::move(atEnd));
}

float SideBarButton::SlotHeight() const {
    // The countdown's row is not part of the box height set in Setup, so the bar has to leave 36
    // more for it.
    return Box().Height() + (shortcut_.EndsAt ? TimerRowHeight : 0);
}

Task<> SideBarButton::Open() {
    // A copy, as the bars may be built anew meanwhile.
    const auto open = shortcut_.Open;
    return open();
}

}  // namespace ui
