#pragma once

#include "engine/motion/tween.h"
#include "engine/ui/scroll_view.h"
#include "ui/components/tabs/tab_bar_view.h"

namespace ui {

// Beside a TabBarView whose row scrolls: brings the selected tab into sight, and points at red dots that are out of it.
class TabBarComponentScroll final : public engine::Widget {
public:
    engine::Ref<engine::ScrollView> scroll;
    engine::Ref<engine::Node> leftNotificationButton, rightNotificationButton;
    bool showSideNotification = true;
    float notificationMarginLeft = 0, notificationMarginRight = 0;

    void UpdateSideNotification();
    void OnLeftNotification() { View().SelectTab(notificationLeftTabIndex_); }
    void OnRightNotification() { View().SelectTab(notificationRightTabIndex_); }

    void OnEnabled() override;
    void OnDisabled() override { selected_ = {}; }

private:
    TabBarView& View() const { return *Owner().Get<TabBarView>(); }
    void ScrollToSelected(float seconds);
    engine::Task<> UpdateAfterLayout();

    int scrolledTo_ = -1;
    int notificationLeftTabIndex_ = -1, notificationRightTabIndex_ = -1;
    engine::Subscription selected_;
    engine::OwnedTween glide_;
};

// Beside a TabBarView: the selected tab grows wider than the others.
class TabBarComponentTabSizeAnimation final : public engine::Widget {
public:
    float animationDuration = 0.3f;
    float selectedTabSizeMultiplier = 1.75f;

    void OnEnabled() override;
    void OnDisabled() override { selected_ = {}; }

private:
    void UpdateTabSizes(float seconds);

    engine::Subscription selected_;
};

}  // namespace ui
