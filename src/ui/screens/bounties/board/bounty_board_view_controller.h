/*
 * Declares the bounty board screen: a view that holds references to its widgets, and a controller
 * that keeps the slots, the level and the times it works with between calls. Fetching, refreshing
 * and opening popups are tasks, so other calls can change that state while one of them waits.
 */
#pragma once

#include "metagame/economy/currencies/currency.h"
#include "ui/components/buttons/price_button.h"
#include "ui/components/display/state_view.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/components/tabs/tab_bar_view.h"
#include "ui/components/time/countdown.h"
#include "ui/components/wallet/simple_wallet_view.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/bounties/board/bounty_mission_item.h"
#include "ui/screens/onboarding/guide.h"

namespace ui {

class GemsOffer;

class BountyBoardView final : public CanvasView {
public:
    Ref<TabBarView> tabBarView;
    Ref<Countdown> refreshText;
    Ref<CanvasGroup> refreshGroup;
    Ref<SimpleWalletView> wallet;
    Ref<ScrollerGrid> scroller;
    Ref<StateView> state;
    Ref<Node> teamHint;
    Ref<SmartButton> dispatchAllButton, collectAllButton, levelButton;
    Ref<PriceButton> refreshAllButton;
};

// The bounties of the day: missions that heroes are sent on, and that bring rewards some hours later.
class BountyBoardViewController final : public ViewControllerOf<BountyBoardView>, public IOnboardingViewController {
public:
    BountyBoardViewController(BountyBoardView& view, UIContext& context);
    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

private:
    void PresentImplementation() override;
    void DismissImplementation() override;

    bool Has(const std::vector<BountySlot>& slots, BountySlotState state) const;
    void UpdateViewWithSelectedTabName(bool fromTop);
    void UpdateButtons();
    void SetBountyMissionItem(int index, BountyMissionItem& cell);
    void Tick();

    Task<> ShowLevelUp(int level);
    // The slot comes by value because the task can outlive the caller's copy; a reference into
    // shownSlots_ would dangle once that list is replaced.
    Task<> OpenDispatch(BountySlot slot);
    void Collect(const std::vector<std::string>& slotIds);
    void OnCollectAll();
    Task<> FetchBounties();
    Task<> OnRefresh();

    // Held by reference, not owned, so the offer must outlive this controller. The forward
    // declaration above is enough for that.
    GemsOffer& gemsOffer_;
    std::vector<BountySlot> shownSlots_;
    // Optional because level 0 is a real level, so 0 could not stand for "none known yet".
    std::optional<int> cachedLevel_;
    std::int64_t nextFetch_ = 0;
    Locker refreshing_;
    std::int64_t dealtAt_ = 0;
    CancellationSource refreshQuestion_;
};

}  // namespace ui
