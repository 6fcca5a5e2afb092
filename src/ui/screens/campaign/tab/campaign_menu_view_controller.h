#pragma once

#include <memory>
#include <string>
#include <vector>

#include "metagame/progression/stages/metagame_stages_config.h"
#include "ui/framework/tab_view_controller.h"
#include "ui/screens/campaign/tab/campaign_menu_view.h"
#include "ui/screens/onboarding/guide.h"

namespace metagame {
class Hero;
}

namespace ui {

// The hub's first tab: the team in the chapter's landscape, the idle rewards, and the way into the next stage.
class CampaignMenuViewController final : public TabViewController<CampaignMenuView>, public IOnboardingViewController {
public:
    CampaignMenuViewController(CampaignMenuView& view, UIContext& context);

    std::string Name() const override;
    std::optional<std::uint32_t> Audio() const override;
    // The back key waits for the news.
    bool HandleBackButton() override { return !IsFullyPresented(); }
    // campaign_menu_tutorial.cpp
    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

private:
    void FocusIn() override;
    bool IsFullyPresented() const { return IsPresented() && !presentingNews_.IsLocked(); }

    // A chapter that is won stays on show until the next is entered, and so does the campaign's last stage.
    const metagame::MetagameStagesConfig::StageConfig& ShownStage() const;
    // The strongest first.
    std::vector<std::shared_ptr<metagame::Hero>> Team() const;

    Task<> PlayerCacheUpdated();
    void DrawProgress();
    void SetupScrollView();
    void ShowFriends();
    void SetupHeroes();
    void HandleRewardPileUpdate();

    Task<> BeginButtonClicked();
    Task<> StartShooterStage();
    Task<> TimerRewardsButtonClicked();
    Task<> FastRewardsButtonClicked();
    Task<> WorldMapButtonClicked();
    void HeroButtonClicked(std::size_t slot);
    Task<> ScrollFriendsClicked(std::string playerId);

    // campaign_menu_news.cpp
    Task<> ProcessPresentationStack();
    Task<> AnimateScroller();
    Task<> ShowIncreaseTimerRewards(std::int32_t completedStageId);
    Task<> CheckRatingPopup();
    Task<> CheckEventsPopups();
    Task<> ShowUntilDismissed(ScreenPtr<> popup);

    Locker presentingNews_, animating_, beginning_, collectingRewardPile_;
};

}  // namespace ui
