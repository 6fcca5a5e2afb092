/*
 * Declares the view and the controller of a screen that shows one chosen day of missions at a
 * time, next to a progress quest with its prizes. The view just holds its widgets, while the
 * controller keeps the state: the selected quest, the day number and that day's missions. These
 * three describe one selection, so a change to one has to be matched in the others.
 */
#pragma once

#include "ui/components/tabs/tab_bar_view.h"
#include "ui/components/time/countdown.h"
#include "ui/components/wallet/simple_wallet_view.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/quests/common/quest_view_controller_helper.h"
#include "ui/screens/quests/rows/progress_quest_view.h"

namespace ui {

class BootcampView final : public CanvasView {
public:
    Ref<TabBarView> tabBarView;
    Ref<SimpleWalletView> simpleWalletView;
    Ref<Countdown> refreshText;
    Ref<ProgressQuestView> progressQuestView;
    Ref<Node> loginDayRewardsContainer;
    Ref<foundation::SmartText> loginDayRewardsMessage;
    Ref<ItemList> loginDayRewards;
};

// A new club's first five days: missions for each, whose points open a row of prizes.
class BootcampViewController final : public ViewControllerOf<BootcampView> {
public:
    BootcampViewController(BootcampView& view, UIContext& context);

private:
    void PresentImplementation() override;
    void DismissImplementation() override;
    void Finish();

    // Days count from 1.
    MissionList GetDayMissions(int dayNumber) const;
    bool IsDayLocked(int dayNumber) const;
    void SelectDay(int dayNumber);
    void SetupView(bool fromTop = false);
    void ShowLoginDayRewards();

    void SetProgressQuestPrizeItem(int prizeIndex, QuestPrizeItem& item);
    void OnProgressQuestPrizeItemPressed(int prizeIndex, QuestPrizeItem& item);
    void SetProgressQuestMissionItem(int index, BaseQuestMissionItem& row);
    // The mission comes by value, so the coroutine keeps its own pointer while it is suspended.
    Task<> OnProgressQuestMissionItemCollectPressed(metagame::Quest::MissionPtr mission);
    metagame::FailureCallback CloseOnFailure();

    // A reference: the helper isn't owned here and has to outlive the controller.
    QuestViewControllerHelper& helper_;
    metagame::QuestPtr selectedQuest_;
    // 0 means no day yet, since real days start at 1.
    int selectedDayNumber_ = 0;
    MissionList selectedDayMissions_;
    CancellationSource dayShown_;
};

}  // namespace ui
