#pragma once

#include "ui/components/amounts/progress_bar_view.h"
#include "ui/components/badges/notification_badge.h"
#include "ui/screens/quests/rows/quest_prize_item.h"

namespace ui {

// A numbered banner on the map. A small flag takes its place when its mission is collected.
class ExplorationQuestBannerItem final : public Widget {
public:
    Ref<foundation::SmartText> numberText;
    Ref<Node> image, highlightImage, doneMark;
    Ref<NotificationBadge> notificationBadge;
    Ref<Button> basicButton;

    void Setup(int number, MissionState state);
};

// A treasure at the map's edge, and how many of its banners are collected.
class ExplorationQuestProgressPrizeItem final : public Widget {
public:
    Ref<QuestPrizeItem> prizeItem;
    Ref<NotificationBadge> notificationBadge;
    Ref<ProgressBarView> progressBar;

    void Setup(std::int64_t currentProgress, std::int64_t totalProgress, PrizeState state,
               bool forceShowNotificationDot, std::function<void()> pressed);
};

}  // namespace ui
