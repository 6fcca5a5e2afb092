#pragma once

#include <functional>
#include <vector>

#include "engine/motion/tween.h"
#include "engine/ui/scroll_view.h"
#include "ui/screens/hub/side_bars/side_bar_button.h"

namespace ui {

// A column of shortcuts along an edge of the hub; it scrolls when they are too many. Folded, it shows its first button,
// and one dot for all others.
class SideBar final : public Widget {
public:
    Ref<ScrollView> list;
    Ref<Picture> plate, buttonImage, thumb;
    Ref<Button> fold;
    Ref<NotificationBadgeBatch> notificationBadge;
    Ref<Widget> dotAbove, dotBelow;  // where a red dot has been scrolled out of sight
    bool atRight = false;

    // Buttons whose title stays are kept, so a press survives it. `atEnd` is called when a countdown has run out.
    void SetButtons(std::vector<Shortcut> shortcuts, const foundation::SafeClock& clock,
                    const std::function<void()>& atEnd);

    // Over that many seconds. Nothing happens while the bar is still moving.
    void Open(float seconds) { SetOpen(true, seconds); }
    void Close(float seconds) { SetOpen(false, seconds); }
    void ToggleCollapse() { SetOpen(!isOpen_, 0.1f); }

    void ScrollUp() { ScrollTo(0); }
    void ScrollDown() { ScrollTo(1); }

    // The thumb beside a column that scrolls tells which part of it is in sight.
    void PlaceThumb();

    void OnResized() override { Place(); }
    // The dots light up and go out by themselves.
    void OnLateUpdate() override;

private:
    void SetOpen(bool open, float seconds);
    void Place();
    void ScrollTo(float part);

    std::vector<Ref<SideBarButton>> barButtons_;
    bool isOpen_ = true;
    float unfolded_ = 1;
    OwnedTween glide_;
};

}  // namespace ui
