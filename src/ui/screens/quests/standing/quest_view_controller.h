/*
 * Lays out a quest screen with tabs and the controller that fills it. A tab's name doubles as a
 * quest id, so a quest chosen from outside goes through the tab bar. The controller keeps the
 * chosen id, the quest and its missions side by side. The id can be set while the quest is null,
 * so code that reads the quest has to check it first.
 */
#pragma once

#include "ui/components/display/state_view.h"
#include "ui/components/tabs/tab_bar_view.h"
#include "ui/components/time/countdown.h"
#include "ui/components/wallet/simple_wallet_view.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/quests/common/quest_view_controller_helper.h"
#include "ui/screens/quests/rows/progress_quest_view.h"

namespace ui {

class QuestView final : public CanvasView {
public:
    Ref<TabBarView> tabBarView;
    Ref<foundation::SmartText> headerText;
    Ref<Countdown> refreshText;
    Ref<Picture> scene;
    Ref<SimpleWalletView> wallet;
    Ref<ProgressQuestView> progressQuestView;
    Ref<ScrollerGrid> campaignQuestView;
    Ref<StateView> state;
};

// The quests that every player always has: of the day, of the week and of the campaign. Each tab is named by the id of
// its quest.
class QuestViewController final : public ViewControllerOf<QuestView> {
public:
    QuestViewController(QuestView& view, UIContext& context);
    // questId has to be the name of a tab. The selection fields below aren't touched here.
    void SelectTabByQuestId(const std::string& questId) { view_->tabBarView->SelectTabByName(questId); }

private:
    void PresentImplementation() override;
    void DismissImplementation() override;

    void UpdateViewWithSelectedTabName();
    void SetSelectedQuest(const std::string& questId);
    void Draw(bool fromTop);
    void SendAnalytics(bool isOpening) const;

    void SetProgressQuestPrizeItem(int prizeIndex, QuestPrizeItem& item);
    void OnProgressQuestPrizeItemPressed(int prizeIndex, QuestPrizeItem& item);
    void SetProgressQuestMissionItem(int index, BaseQuestMissionItem& row);
    // The mission comes by value, so the coroutine keeps its own pointer while it is suspended.
    Task<> OnProgressQuestMissionItemCollectPressed(metagame::Quest::MissionPtr mission);
    void SetCampaignQuestMissionItem(int index, QuestMissionItem& row);
    Task<> OnCampaignQuestMissionItemCollectPressed(int index, metagame::Quest::MissionPtr mission);

    // A reference, so the constructor has to bind it before its body runs.
    QuestViewControllerHelper& helper_;
    std::string selectedQuestId_;
    metagame::QuestPtr selectedQuest_;  // null when the server hasn't given it
    MissionList selectedQuestMissions_;
    CancellationSource tabShown_;
    Locker movingRows_;
};

}  // namespace ui
