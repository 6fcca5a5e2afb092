/*
 * Lays out a column of shortcut buttons that can fold into its first one. SetButtons matches new
 * shortcuts to old buttons by title and then calls Place, which derives every position and size
 * from `unfolded_`, the share from 0 (folded) to 1 (open). SetOpen animates that share and calls
 * Place at each step. PlaceThumb reads the heights that Place has just set, so it must come after
 * them.
 */
#include "ui/screens/hub/side_bars/side_bar.h"

#include <algorithm>

#include "engine/motion/tween.h"
#include "engine/views/element.h"
#include "engine/views/views.h"

namespace ui {
namespace {

constexpr float BarPadding = 14, FoldHeight = 62, ThumbMargin = 44, EdgeHeight = 64;

}  // namespace

ELEMENT(SideBar, Widget, list, plate, buttonImage, thumb, fold, notificationBadge, dotAbove, dotBelow, atRight,
        ToggleCollapse, ScrollUp, ScrollDown, PlaceThumb)

void SideBar::SetButtons(std::vector<Shortcut> shortcuts, const foundation::SafeClock& clock,
                         const std::function<void()>& atEnd) {
    std::vector<Ref<SideBarButton>> former = std::exchange(barButtons_, {});
    std::vector<BadgeDot::BadgePair> foldedAway;
    for (Shortcut& shortcut : shortcuts) {
        // The first button stays in sight when folded and shows its own badge, so the common dot
        // covers the others alone.
        if (!barButtons_.empty()) foldedAway.push_back({shortcut.Badge, shortcut.BadgeKey});
        const auto kept = std::ranges::find_if(
            former, [&](const Ref<SideBarButton>& button) { return button->Shown().Title == shortcut.Title; });
        if (kept == former.end()) {
            barButtons_.emplace_back(&Views::Current().Create<SideBarButton>(*list->content));
        } else {
            barButtons_.push_back(*kept);
            // What remains in `former` after the loop has no shortcut any more and is destroyed
            // below.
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
    // At rest the share equals the end that isOpen_ names. From the flip of isOpen_ until the
    // tween lands they differ, and further calls are dropped.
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
    const float room = Box().Height() - FoldHeight;
    float next = BarPadding, length = 0, wholeButtons = 0;
    for (const Ref<SideBarButton>& button : barButtons_) {
        // The others shrink while sliding up to the first: at a share of 0.5, a button meant for
        // 172 sits at 86 in half size.
        const float share = button == barButtons_.front() ? 1 : unfolded_;
        button->SetVisible(share > 0);
        button->Box().Pin(Anchor::Top, {0, -next * share});
        button->Owner().SetScale({share, share, 1});
        next += button->SlotHeight();
        // Ends of buttons that fit whole with EdgeHeight to spare. In a box of 462, room is 400;
        // three slots of 144 end at 158, 316 and 474, so this stays 316. The list becomes 316 + 64
        // = 380 high and scrolls its 474.
        if (next <= room - EdgeHeight) wholeButtons = next;
        length = std::max(length, next * share);
        next += BarPadding;
    }
    // Where there are more, the next one looks in, unless an arrow takes its place.
    const float height = next - BarPadding > room ? std::min(length, wholeButtons + EdgeHeight) : length;
    RectTransform::Of(*list->content).SetSize(Axis::Vertical, length);
    list->Box().SetSize(Axis::Vertical, height);
    list->SetCanDrag(length > height);
    dotBelow->Box().Pin(Anchor::Top, {0, EdgeHeight - height});
    PlaceThumb();

    const bool canFold = barButtons_.size() > 1;
    plate->Box().Pin(atRight ? Anchor::TopRight : Anchor::TopLeft);
    plate->Box().SetSize(Axis::Vertical, height + (canFold ? FoldHeight : BarPadding));
    fold->SetVisible(canFold);
    buttonImage->Owner().SetEulerAngles({0, 0, Lerp(-90.0f, 90.0f, unfolded_)});
    notificationBadge->SetVisible(!isOpen_ && unfolded_ == 0);
}

void SideBar::ScrollTo(float part) {
    glide_ = Animate<float>(*this, list->NormalizedPosition().y, part, 0.4f, [this](float y) {
                 list->SetNormalizedPosition({0, y});
             }).Unscaled();
}

void SideBar::OnLateUpdate() {
    const float start = list->ScrollPosition().y, end = start + list->Box().Height() - EdgeHeight;
    bool isAbove = false, isBelow = false;
    for (const Ref<SideBarButton>& button : barButtons_) {
        if (button->notificationBadge->BadgeState() != metagame::NotificationBadgeState::ImportantNotification)
            continue;
        // Place pins buttons at negative y, hence the sign. In that list of 380, unscrolled, `end`
        // is 316, so the third button, at 330, counts as below although its top shows.
        const float place = -button->Box().AnchoredPosition().y;
        isAbove |= place < start;
        isBelow |= place > end;
    }
    dotAbove->SetVisible(list->CanDrag() && isAbove);
    dotBelow->SetVisible(list->CanDrag() && isBelow);
}

void SideBar::PlaceThumb() {
    const float height = list->Box().Height(), length = RectTransform::Of(*list->content).Height();
    thumb->SetVisible(length > height);
    if (length <= height) return;
    // The thumb and its travel together fill the height less the margin. For 380 of 474 the scale
    // is about 0.709: a thumb of 269 that moves by up to 67, which makes 336.
    const float scale = (height - ThumbMargin) / length;
    thumb->Box().SetSize(Axis::Vertical, height * scale);
    thumb->Box().Pin(Anchor::TopLeft,
                     {5, -ThumbMargin - std::clamp(list->ScrollPosition().y, 0.0f, length - height) * scale});
}

}  // namespace ui
