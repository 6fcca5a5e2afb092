#include "ui/screens/hub/side_bars/side_bar.h"

#include <algorithm>

#include "engine/motion/tween.h"
#include "engine/views/element.h"
#include "engine/views/views.h"

namespace ui {
namespace {

constexpr float BarPadding = 8, FoldHeight = 64;
// A further column begins below the title of the tab.
constexpr float TitleRoom = 150;

}  // namespace

ELEMENT(SideBar, Widget, buttonHolder, plate, buttonImage, fold, notificationBadge, atRight, ToggleCollapse)

void SideBar::SetButtons(std::vector<Shortcut> shortcuts, const foundation::SafeClock& clock,
                         const std::function<void()>& atEnd) {
    std::vector<Ref<SideBarButton>> former = std::exchange(barButtons_, {});
    std::vector<BadgeDot::BadgePair> foldedAway;
    for (Shortcut& shortcut : shortcuts) {
        if (!barButtons_.empty()) foldedAway.push_back({shortcut.Badge, shortcut.BadgeKey});
        const auto kept = std::ranges::find_if(
            former, [&](const Ref<SideBarButton>& button) { return button->Shown().Title == shortcut.Title; });
        if (kept == former.end()) {
            barButtons_.emplace_back(&Views::Current().Create<SideBarButton>(*buttonHolder));
        } else {
            barButtons_.push_back(*kept);
            former.erase(kept);
        }
        barButtons_.back()->Setup(std::move(shortcut), clock, atEnd);
    }
    // They last until the end of the frame: the countdown of one of them may be what has called.
    for (const Ref<SideBarButton>& gone : former) gone->Owner().Destroy();
    notificationBadge->SetNotificationBadgeTypes(std::move(foldedAway));
    SetVisible(!barButtons_.empty());
    Place();
}

void SideBar::SetOpen(bool open, float seconds) {
    const bool isChanging = unfolded_ != (isOpen_ ? 1.0f : 0.0f);
    if (open == isOpen_ || isChanging) return;
    isOpen_ = open;
    Animate(*this, unfolded_, open ? 1.0f : 0.0f, seconds, [this](const float& share) {
        unfolded_ = share;
        Place();
    }).Unscaled();
}

void SideBar::Place() {
    if (barButtons_.empty()) return;
    const Anchor corner = atRight ? Anchor::TopRight : Anchor::TopLeft;
    const float inwards = atRight ? -1.0f : 1.0f, room = Box().Height() - FoldHeight;
    Vec2 next{0, BarPadding};
    float height = 0;  // of the first column, which the plate lies under
    for (const Ref<SideBarButton>& button : barButtons_) {
        const bool isFirst = button == barButtons_.front();
        const Vec2 slot{button->Box().Width(), button->SlotHeight()};
        if (!isFirst && next.y + slot.y > room) next = {next.x + slot.x, TitleRoom};
        const float share = isFirst ? 1 : unfolded_;
        button->SetVisible(share > 0);
        button->Box().Pin(corner, Vec2{inwards * next.x, -next.y} * share);
        button->Owner().SetScale({share, share, 1});
        if (next.x == 0) height = std::max(height, (next.y + slot.y) * share);
        next.y += slot.y;
    }
    const bool canFold = barButtons_.size() > 1;
    plate->Box().Pin(corner);
    plate->Box().SetSize(Axis::Vertical, height + (canFold ? FoldHeight : BarPadding));
    fold->SetVisible(canFold);
    buttonImage->Owner().SetEulerAngles({0, 0, Lerp(-90.0f, 90.0f, unfolded_)});
    notificationBadge->SetVisible(!isOpen_ && unfolded_ == 0);
}

}  // namespace ui
