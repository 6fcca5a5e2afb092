/*
 * Two helpers that sit on a TabBarView's node and follow its TabSelected event. One glides the row
 * to the selected tab and looks for lit badges beyond the window's edges; the other shifts the
 * buttons' flexible widths. Both listen only while enabled, so on enabling they catch up with the
 * present selection, without animation.
 */
#include "ui/components/tabs/tab_bar_companions.h"

#include <algorithm>

#include "engine/views/element.h"

namespace ui {

using namespace engine;

void TabBarComponentScroll::OnEnabled() {
    selected_ = View().TabSelected.Subscribe([this] { ScrollToSelected(0.4f); });
    leftNotificationButton->SetActive(false);
    rightNotificationButton->SetActive(false);
    UpdateAfterLayout().Forget();
}

Task<> TabBarComponentScroll::UpdateAfterLayout() {
    // The places of the dots are measured below, and they hold only once the row has been laid
    // out.
    co_await EndOfFrame(LifeToken());
    // A tab that was selected before the row was on the screen.
    if (View().SelectedTabIndex() != scrolledTo_) ScrollToSelected(0);
    UpdateSideNotification();
}

void TabBarComponentScroll::ScrollToSelected(float seconds) {
    // Remembered so that UpdateAfterLayout doesn't scroll again to a tab that has been reached or
    // is being glided to. Of five tabs, index 2 goes to 2 / 4 = 0.5; a single tab divides by 1
    // instead of 0.
    scrolledTo_ = View().SelectedTabIndex();
    // The last tab takes the row to its very end, or it would stay cut off.
    const float goal = static_cast<float>(scrolledTo_) / static_cast<float>(std::max(View().ButtonViewsCount() - 1, 1));
    glide_ = Animate<float>(*this, scroll->NormalizedPosition().x, goal, seconds, [this](float x) {
                 scroll->SetNormalizedPosition({x, 0});
             }).Unscaled();
}

void TabBarComponentScroll::UpdateSideNotification() {
    if (!showSideNotification) return;
    const Rect window = scroll->Box().Area();
    notificationLeftTabIndex_ = notificationRightTabIndex_ = -1;
    for (int index = 0; index < View().ButtonViewsCount(); ++index) {
        const ITabBarButtonView& button = View().GetButton(index);
        if (!button.IsNotificationBadgeActive() || !button.LayoutRect().Owner().ActiveSelf()) continue;
        const RectTransform& dot = button.NotificationBadgeLayoutRect();
        // The dot's centre, counted from the window's left edge. A dot is out of sight only when
        // all of it is past the margin: 20 wide with a margin of 0, it counts at -11 but not at
        // -9.
        const float x = scroll->Owner().ToLocal(dot.WorldCenter()).x - window.x;
        // On each side the outermost dot is the one pointed at.
        if (x + dot.Width() / 2 < notificationMarginLeft && notificationLeftTabIndex_ < 0)
            notificationLeftTabIndex_ = index;
        // Later tabs overwrite earlier ones, so the last hit remains, while the left side keeps
        // its first.
        if (x - dot.Width() / 2 > window.width - notificationMarginRight) notificationRightTabIndex_ = index;
    }
    leftNotificationButton->SetActive(notificationLeftTabIndex_ >= 0);
    rightNotificationButton->SetActive(notificationRightTabIndex_ >= 0);
}

void TabBarComponentTabSizeAnimation::OnEnabled() {
    selected_ = Owner().Get<TabBarView>()->TabSelected.Subscribe([this] { UpdateTabSizes(animationDuration); });
    UpdateTabSizes(0);
}

// The buttons share the row by weight, so that they fill it at every moment and on every screen.
void TabBarComponentTabSizeAnimation::UpdateTabSizes(float seconds) {
    TabBarView& view = *Owner().Get<TabBarView>();
    for (int index = 0; index < view.ButtonViewsCount(); ++index) {
        LayoutElement& layout = view.GetButtonLayout(index);
        // With four tabs and a multiplier of 1.75, the selected one gets 1.75 / 4.75, about 37
        // percent, of the width shared by weight.
        const float weight = index == view.SelectedTabIndex() ? selectedTabSizeMultiplier : 1;
        // Comes before the comparison: a width that equals its goal right now may still be on its
        // way elsewhere.
        KillTweens(layout);
        if (layout.FlexibleWidth() == weight) continue;
        Animate<float>(layout, layout.FlexibleWidth(), weight, seconds,
                       [&layout](float now) { layout.SetFlexibleWidth(now); })
            .Ease(Ease::OutQuad)
            .Unscaled();
    }
}

ELEMENT(TabBarComponentScroll, Widget, scroll, leftNotificationButton, rightNotificationButton, showSideNotification,
        notificationMarginLeft, notificationMarginRight, UpdateSideNotification, OnLeftNotification,
        OnRightNotification)
ELEMENT(TabBarComponentTabSizeAnimation, Widget, animationDuration, selectedTabSizeMultiplier)

}  // namespace ui
