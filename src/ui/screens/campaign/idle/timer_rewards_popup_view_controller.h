#pragma once

#include <memory>
#include <vector>

#include "ui/framework/view_controller.h"
#include "ui/screens/campaign/idle/timer_reward_view.h"
#include "ui/screens/onboarding/guide.h"

namespace metagame {
class ListItemGetter;
}

namespace ui {

class ClubBadge;
class ItemBoxView;
class ItemView;
class SmartButton;

class TimerRewardsPopupView final : public CanvasView {
public:
    std::vector<Ref<TimerRewardView>> timerRewards;  // as IdleRewardSlots
    Ref<ClubBadge> clubBadge;
    std::vector<Ref<AssetSpriteHandler>> clubSymbolImages;
    Ref<AssetSpriteHandler> landscape;
    Ref<Picture> pile, timerFill;
    Ref<SmartButton> collectButton, infoButton;
    Ref<foundation::SmartText> timerValue;
    Ref<Node> fullMark;
    Ref<ItemBoxView> itemBoxView;
};

// What the club has earned while the player was away. Every way out collects it; the answer is yes when that worked.
class TimerRewardsPopupViewController final : public ViewControllerOf<TimerRewardsPopupView>,
                                              public IOnboardingViewController {
public:
    TimerRewardsPopupViewController(TimerRewardsPopupView& view, UIContext& context);

    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

private:
    void PresentImplementation() override { UpdateItems().Forget(); }
    void BackButtonImplementation() override { Collect().Forget(); }

    void SetupHeader();
    void SetupCounters();
    void Tick();
    Task<> UpdateItems();
    void OnPostSetupItem(ItemView& tile, const metagame::IItem& item);
    Task<> Collect();

    std::shared_ptr<metagame::ListItemGetter> items_;
    Locker refreshing_;
};

// What idle rewards are: the guide behind the "i" of the popup and of the campaign tab.
Task<> ShowIdleRewardsInfo(UIContext& context);

}  // namespace ui
