/*
 * Declares the widgets of the campaign tab and the calls that fill them. The widgets are public,
 * so a controller can attach clicks and reach the parts directly, while the methods cover changes
 * that touch several widgets or need the slot mapping. SetupTimerRewardViews supplies rates and
 * cooldowns, SetTimerRewardViewsTime the passing time.
 */
#pragma once

#include <vector>

#include "ui/framework/view.h"
#include "ui/screens/campaign/idle/idle_reward_slots.h"

namespace engine {
class Button;
}

namespace ui {

class AssetSpriteHandler;
class CampaignMenuScrollView;
class CampaignTeamView;
class RewardPileView;
class SmartButton;
class TimerRewardView;

class CampaignMenuView final : public CanvasView {
public:
    Ref<CampaignMenuScrollView> scrollView;
    Ref<CampaignTeamView> team;
    Ref<AssetSpriteHandler> chapterBackground;
    Ref<RewardPileView> rewardPileView;
    Ref<Button> rewardPileButton;
    std::vector<Ref<TimerRewardView>> timerRewards;  // as the first of IdleRewardSlots
    Ref<Node> timerRewardsPanel, fastRewardPanel;
    Ref<SmartButton> beginButton, timerRewardInfoButton, fastRewardButton, worldMapButton, sandboxButton;

    void SetChapter(int chapter);
    // The first flag shows the panel, the second picks the button's look and badge.
    void SetFastRewardButtonStatus(bool active, bool enabled);
    void SetRewardPileEnabled(bool isRewardPileEnabled, bool showNewIdleRewards);
    void SetupTimerRewardViews(const IdleRates& rates, const IdleCooldowns& cooldowns);
    void SetTimerRewardViewsTime(const IdleTimes& times, bool isPileFull);
    bool HasGatheredAnyTimerRewards() const;
    // Of the rates that differ, one shortly after the other.
    Task<> PlayTimerRewardIncrease(IdleRates oldRates, IdleRates newRates, IdleCooldowns cooldowns);

    void OnCreated() override;
};

}  // namespace ui
