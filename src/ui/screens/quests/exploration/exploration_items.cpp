/*
 * Draws the banners and treasures of the exploration map from values the caller has worked out.
 * Neither item watches a cache, so Setup has to run again after each change.
 */
#include "ui/screens/quests/exploration/exploration_items.h"

#include "engine/views/element.h"

namespace ui {
namespace {

// Sets the type in both cases, because items are drawn repeatedly and would otherwise keep a dot
// from before.
void ForceDot(NotificationBadge& badge, bool isLit) {
    badge.SetNotificationBadgeType(isLit ? metagame::BadgeType::ForceEnabled : metagame::BadgeType::ForceDisabled);
}

}  // namespace

ELEMENT(ExplorationQuestBannerItem, Widget, numberText, image, highlightImage, doneMark, notificationBadge, basicButton)
ELEMENT(ExplorationQuestProgressPrizeItem, Widget, prizeItem, notificationBadge, progressBar)

void ExplorationQuestBannerItem::Setup(int number, MissionState state) {
    numberText->SetText(std::to_string(number));
    // At most one of these three is on. Locked matches none of them and leaves the number alone.
    image->SetActive(state == MissionState::Incomplete);
    highlightImage->SetActive(state == MissionState::Complete);
    doneMark->SetActive(state == MissionState::Collected);
    ForceDot(*notificationBadge, state == MissionState::Complete);
}

void ExplorationQuestProgressPrizeItem::Setup(std::int64_t currentProgress, std::int64_t totalProgress,
                                              PrizeState state, bool forceShowNotificationDot,
                                              std::function<void()> pressed) {
    prizeItem->SetupForChest(0, state, std::move(pressed), false);
    progressBar->Show(currentProgress, totalProgress);
    progressBar->SetVisible(state != PrizeState::Collected);
    // The extra flag lights the dot before the prize is complete, as the final reward needs while
    // it is unseen.
    ForceDot(*notificationBadge, state == PrizeState::Complete || forceShowNotificationDot);
}

}  // namespace ui
