/*
 * Passes campaign state on to the widgets of the tab and holds no game state of its own. OnCreated
 * links the widgets once; after that the caller pushes in chapter, rates and times. The reward
 * methods walk the counters by position and use IdleRewardSlots to find which entry of the rates,
 * cooldowns or times belongs to each.
 */
#include "ui/screens/campaign/tab/campaign_menu_view.h"

#include <algorithm>

#include "engine/views/element.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/screens/campaign/idle/reward_pile_view.h"
#include "ui/screens/campaign/idle/timer_reward_view.h"
#include "ui/screens/campaign/tab/campaign_team_view.h"
#include "ui/screens/campaign/tab/strip/campaign_menu_scroll_view.h"

namespace ui {

ELEMENT(CampaignMenuView, CanvasView, scrollView, team, chapterBackground, rewardPileView, rewardPileButton,
        timerRewards, timerRewardsPanel, fastRewardPanel, beginButton, timerRewardInfoButton, fastRewardButton,
        worldMapButton, sandboxButton)

void CampaignMenuView::OnCreated() {
    scrollView->Background = chapterBackground.Get();
    for (const auto& counter : timerRewards) {
        // Gathered coins head for the button's node, while the pile plays its own animation when a
        // counter starts gathering.
        counter->Destiny = &rewardPileButton->Owner();
        counter->GatheringStarted.Subscribe([this] { rewardPileView->PlayGatherCoin(); }).Detach();
    }
}

void CampaignMenuView::SetChapter(int chapter) {
    chapterBackground->SetSprite(GetChapterBackgroundAssetKey(chapter));
}

void CampaignMenuView::SetFastRewardButtonStatus(bool active, bool enabled) {
    using metagame::BadgeType;
    // Active decides whether the panel is there at all, enabled just how the button looks. A
    // disabled button stays in place and loses its badge.
    fastRewardPanel->SetActive(active);
    fastRewardButton->SetType(enabled ? ButtonType::SquaredSecondary : ButtonType::SquaredDisabled);
    fastRewardButton->SetNotificationBadgeType(enabled ? BadgeType::FastRewards : BadgeType::None);
}

void CampaignMenuView::SetRewardPileEnabled(bool isRewardPileEnabled, bool showNewIdleRewards) {
    rewardPileView->SetActive(isRewardPileEnabled, showNewIdleRewards);
    // The counters need both flags, whereas the pile receives them separately.
    timerRewardsPanel->SetActive(isRewardPileEnabled && showNewIdleRewards);
}

void CampaignMenuView::SetupTimerRewardViews(const IdleRates& rates, const IdleCooldowns& cooldowns) {
    for (std::size_t i = 0; i < timerRewards.size(); ++i) {
        // The counter's position and the slot's Index are different numbers: i picks the widget,
        // Index the data. IdleRewardSlots must have at least as many entries as there are
        // counters.
        const IdleRewardSlot& slot = IdleRewardSlots[i];
        timerRewards[i]->Setup(slot, rates[slot.Index], cooldowns[slot.Index], true);
    }
}

void CampaignMenuView::SetTimerRewardViewsTime(const IdleTimes& times, bool isPileFull) {
    for (std::size_t i = 0; i < timerRewards.size(); ++i) {
        timerRewards[i]->UpdateTime(times[IdleRewardSlots[i].Index], isPileFull);
    }
}

bool CampaignMenuView::HasGatheredAnyTimerRewards() const {
    return std::ranges::any_of(timerRewards, [](const auto& counter) { return counter->HasGathered(); });
}

Task<> CampaignMenuView::PlayTimerRewardIncrease(IdleRates oldRates, IdleRates newRates, IdleCooldowns cooldowns) {
    constexpr float Stagger = 0.08f;
    std::vector<Task<>> increases;
    for (std::size_t i = 0; i < timerRewards.size(); ++i) {
        const std::size_t index = IdleRewardSlots[i].Index;
        // Unchanged counters are skipped but keep their place in the stagger: if just counters 0
        // and 2 rise, they are given 0 and 0.16, not 0 and 0.08.
        if (oldRates[index] == newRates[index]) continue;
        increases.push_back(timerRewards[i]->PlayIncreaseRewardAnim(cooldowns[index], oldRates[index], newRates[index],
                                                                    Stagger * static_cast<float>(i)));
    }
    // Finishes when the last of the increases has finished; with no rate changed it finishes at
    // once.
    for (const Task<>& increase : increases) co_await increase;
}

}  // namespace ui
