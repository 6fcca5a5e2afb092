/*
 * Runs the screen with the daily, weekly and campaign quests, one tab each. Choosing a tab or a
 * change in the quest cache leads to UpdateViewWithSelectedTabName, which reloads the quest and
 * its sorted missions and then draws them. Rows and chests refer to that list and quest by index,
 * so both are reloaded before each redraw. A collect switches the cache observer off, plays its
 * animation on the old list, and then reloads by itself. The token of tabShown_ ends such a
 * collect when the tab changes or the screen is dismissed.
 */
#include "ui/screens/quests/standing/quest_view_controller.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/quests/quests.h"
#include "ui/components/motion/animation_helper.h"
#include "ui/components/wallet/simple_wallet_view_controller.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/campaign_roles.h"

namespace ui {
namespace {

namespace Quests = metagame::Quests;

struct QuestViewProperty {
    std::string_view Id, Scene;
};
// The order must match the buttons of the tab bar, since a tab's index is used directly as an
// index into this table.
constexpr QuestViewProperty QuestTabs[] = {{Quests::Daily, "sceneQuestsMorning"},
                                           {Quests::Weekly, "sceneQuestsEvening"},
                                           {Quests::Campaign, "sceneQuestsRoad"}};

// Beginners collect one mission at a time.
constexpr int LastStageWithoutCollectAll = 76;
// The other missions of the campaign are done by playing on, and have no place to go to.
constexpr std::string_view CampaignStepsWithGo[] = {"join_guild", "share_game", "login_facebook"};

}  // namespace

ELEMENT(QuestView, CanvasView, tabBarView, headerText, refreshText, scene, wallet, progressQuestView, campaignQuestView,
        state)
SCREEN(QuestViewController, "QuestView")

QuestViewController::QuestViewController(QuestView& view, UIContext& context)
    : ViewControllerOf(view, context), helper_(AddComponent<QuestViewControllerHelper>()) {
    AddComponent<SimpleWalletViewController>(*view.wallet, *this).SetCurrencyItems({"soft", "hard"});
    TipRegister().AddMessageTip("activity_points_quest_progress_icon_tip", *view.progressQuestView->progressIconImage,
                                TipPosition::Bottom, 0, /*overlapButton=*/true);
    Listen(view.tabBarView->TabSelected, &QuestViewController::UpdateViewWithSelectedTabName);
    // Takes the same path as choosing a tab, but keeps the scroll position because the quest is
    // the same.
    AddCacheObserverCallback(Provider().QuestCache(), &QuestViewController::UpdateViewWithSelectedTabName);
    AddCacheObserverCallback(Provider().StoreCache(), [this] { ShowNewContextualOffers(Context()).Forget(); });
}

void QuestViewController::PresentImplementation() {
    std::optional<int> firstToCollect;
    for (int index = 0; const QuestViewProperty& tab : QuestTabs) {
        const metagame::QuestPtr quest = Provider().QuestCache().GetQuestById(tab.Id);
        // A tab stays hidden while its quest is missing or has no missions.
        view_->tabBarView->GetButton(index).SetVisible(quest && !quest->Missions().empty());
        if (!firstToCollect && quest && QuestRules::HasQuestMissionOrPrizeToCollect(*quest)) firstToCollect = index;
        ++index;
    }
    // Opens the first tab with something to collect, or tab 0 if none has. Drawing is left to the
    // listener on TabSelected.
    view_->tabBarView->SelectTab(firstToCollect.value_or(0));
}

void QuestViewController::DismissImplementation() {
    // Reports the closing while the selected quest is still known.
    SendAnalytics(/*isOpening=*/false);
    tabShown_.Cancel();
}

void QuestViewController::UpdateViewWithSelectedTabName() {
    const int tab = view_->tabBarView->SelectedTabIndex();
    // The cache can change before a tab has been chosen; then there is nothing to draw.
    if (tab < 0) return;
    // Must run before SetSelectedQuest, as the report reads selectedQuestId_ and is meant for the
    // quest shown so far.
    SendAnalytics(/*isOpening=*/false);
    const std::string questId(QuestTabs[tab].Id);
    // Compared before the id is overwritten. Only another tab starts at the top; a refresh of the
    // same one stays where the player has scrolled to.
    const bool isOtherTab = questId != selectedQuestId_;
    SetSelectedQuest(questId);
    view_->headerText->SetPreprocess(foundation::LocalizationPreprocess::AllUpperCase);
    view_->headerText->SetKey(questId + "_header");
    view_->scene->SetSpriteKey(QuestTabs[tab].Scene);
    Draw(/*fromTop=*/isOtherTab);
    SendAnalytics(/*isOpening=*/true);
}

void QuestViewController::SetSelectedQuest(const std::string& questId) {
    // Only a change of quest cancels the running collects and hands out a fresh token. Reloading
    // the same quest must not, because the collect methods call this halfway through and go on
    // with their token.
    if (questId != selectedQuestId_) std::exchange(tabShown_, {}).Cancel();
    selectedQuestId_ = questId;
    selectedQuest_ = Provider().QuestCache().GetQuestById(questId);
    const MissionList missions = selectedQuest_ ? QuestRules::GetMissions(*selectedQuest_) : MissionList();
    // Row indices in the callbacks are positions in this list, so a redraw has to follow whenever
    // its order or length changes.
    selectedQuestMissions_ = questId == Quests::Campaign
                                 ? QuestRules::GetSortedMissions(missions, QuestRules::OpenStates)
                                 : QuestRules::GetSortedMissions(missions, QuestRules::AllStates);
}

void QuestViewController::Draw(bool fromTop) {
    const bool isCampaign = selectedQuestId_ == Quests::Campaign;
    // False for the campaign and also for a quest the cache doesn't have.
    const bool hasPoints = selectedQuest_ && !isCampaign;
    // A quest with points never counts as empty, even without missions, as its bar and chests
    // still show.
    view_->state->ShowIfEmpty(!hasPoints && selectedQuestMissions_.empty());
    view_->campaignQuestView->SetVisible(isCampaign);
    view_->progressQuestView->SetVisible(hasPoints);
    view_->refreshText->SetVisible(hasPoints && selectedQuest_->HasEndDate);
    if (isCampaign) {
        view_->campaignQuestView->Setup<QuestMissionItem>(
            selectedQuestMissions_.size(), fromTop,
            Guard([this](QuestMissionItem& row, int index) { SetCampaignQuestMissionItem(index, row); }));
    }
    if (!hasPoints) return;
    view_->progressQuestView->Setup(
        *selectedQuest_, selectedQuestMissions_.size(), fromTop,
        Guard([this](int index, QuestPrizeItem& item) { SetProgressQuestPrizeItem(index, item); }),
        Guard([this](int index, BaseQuestMissionItem& row) { SetProgressQuestMissionItem(index, row); }));
    // A quest whose time is over begins anew when it is read.
    const auto beginAnew = Guard([this] {
        // Reads the quest again and redraws, which also starts the countdown to the new end.
        SetSelectedQuest(selectedQuestId_);
        Draw(/*fromTop=*/false);
    });
    // The end is captured as a number, so this countdown doesn't depend on selectedQuest_, which
    // may be replaced meanwhile.
    view_->refreshText->RunAndRefresh(
        Provider().SafeClock(), [end = selectedQuest_->UnixEndDate] { return end; },
        [beginAnew] { return beginAnew(), DoneTask(); });
}

void QuestViewController::SendAnalytics(bool isOpening) const {
    using Report = analytics::AnalyticsWrapper;
    // Read from the cache and not from selectedQuest_, so a closing report counts the points as
    // they stand now. The campaign sends no reports.
    const metagame::QuestPtr quest = Provider().QuestCache().GetQuestById(selectedQuestId_);
    if (!quest || quest->QuestId == Quests::Campaign) return;
    // With the campaign ruled out above, whatever isn't the daily quest is the weekly one.
    const auto report = quest->QuestId == Quests::Daily
                            ? (isOpening ? Report::OpenDailyQuestView : Report::CloseDailyQuestView)
                            : (isOpening ? Report::OpenWeeklyQuestView : Report::CloseWeeklyQuestView);
    const QuestRules::Points points = QuestRules::CountPoints(*quest);
    report(points.NotCollected, points.Collected, points.ConvertedToRewards);
}

void QuestViewController::SetProgressQuestPrizeItem(int prizeIndex, QuestPrizeItem& item) {
    // The state is worked out at each fill, so refilling the chests is enough to show a change.
    item.SetupForChest(selectedQuest_->GetPrize(Provider(), prizeIndex).Progress,
                       QuestRules::GetPrizeState(prizeIndex, *selectedQuest_),
                       Guard([this, prizeIndex, &item] { OnProgressQuestPrizeItemPressed(prizeIndex, item); }),
                       prizeIndex == selectedQuest_->PrizesCount() - 1);
}

void QuestViewController::OnProgressQuestPrizeItemPressed(int prizeIndex, QuestPrizeItem& item) {
    // Checked at the press and not taken from the last fill. A prize that is still closed or
    // already collected gives a tip.
    if (QuestRules::GetPrizeState(prizeIndex, *selectedQuest_) != PrizeState::Complete)
        return helper_.ShowPrizeTip(*selectedQuest_, prizeIndex, item);
    // The collect runs on without being awaited, and the chests are filled again right after it
    // has started.
    helper_.CollectProgressQuestPrize(selectedQuestId_, prizeIndex).Forget();
    view_->progressQuestView->RecalculatePrizeItems();
}

void QuestViewController::SetProgressQuestMissionItem(int index, BaseQuestMissionItem& row) {
    // The callbacks hold the mission itself and not its index, so they stay right after the list
    // has been sorted anew.
    const auto mission = selectedQuestMissions_.at(static_cast<std::size_t>(index));
    row.Setup(*mission,
              {.Go = Guard([this, mission] { helper_.OnMissionItemGoPressed(*mission); }),
               .Collect = Guard([this, mission] { OnProgressQuestMissionItemCollectPressed(mission).Forget(); })},
              Context());
}

Task<> QuestViewController::OnProgressQuestMissionItemCollectPressed(metagame::Quest::MissionPtr mission) {
    // One collect at a time: a press while rows are still moving is dropped.
    auto moving = movingRows_.LockIfAvailable();
    if (!moving) co_return;
    // Taken before the first wait, so that it belongs to the tab on which the button was pressed.
    const CancellationToken token = tabShown_.Token();
    // Otherwise the collect's own cache change would redraw the tab and put the rows back before
    // they could animate.
    auto deaf = DisableCacheObserverForThisMethod();
    // Both conditions must hold. At stage 76 a press still collects one mission, from stage 77 on
    // it can collect all.
    const bool collectAllMissions = Provider().ConfigCache().QuestConfig().CollectAllMissions &&
                                    Provider().PlayerCache().CampaignStageId() > LastStageWithoutCollectAll;
    const MissionList collected = co_await helper_.CollectMissionItem(mission, collectAllMissions);
    // Stops here if the tab changed during the wait, since the rows now belong to another quest.
    token.ThrowIfCancelled();

    ProgressQuestView& panel = *view_->progressQuestView;
    std::vector<Task<>> hiding;
    // Still uses the list from before the collect, because its indices match the rows on screen.
    for (BaseQuestMissionItem* row : panel.PlayProgressRewardAnimation(selectedQuestMissions_, collected))
        hiding.push_back(row->PlayHide(0.2f, Ease::InBack, token));
    // The rows shrink together, and the reload below waits until all are gone.
    const Task<> hidden = WhenAll(std::move(hiding));
    co_await hidden;
    token.ThrowIfCancelled();

    // Remembered before the reload, to tell afterwards whether the list has changed its length.
    const std::size_t rows = selectedQuestMissions_.size();
    SetSelectedQuest(selectedQuestId_);
    // The observer comes back once the reload is done. The lock is released as well, so the next
    // mission can be collected while the bar is still running.
    deaf.Dispose();
    moving.Dispose();
    // A hidden mission leaves the list.
    if (!selectedQuest_ || selectedQuestMissions_.size() != rows) co_return Draw(/*fromTop=*/false);
    // Filling the rows again also undoes their shrinking. The bar is left out, as it runs up to
    // the new points next.
    panel.RecalculateMissionItems();
    co_await panel.AnimatePrizeProgress(selectedQuest_, token);
}

void QuestViewController::SetCampaignQuestMissionItem(int index, QuestMissionItem& row) {
    const auto mission = selectedQuestMissions_.at(static_cast<std::size_t>(index));
    // A step named in CampaignStepsWithGo, such as "join_guild", gets the go button while under
    // way; other steps get the button that only explains. The index goes along with the collect,
    // to find the row that has to move.
    row.Setup(*mission,
              {.Rewards = mission->GetCurrentMilestoneRewards(),
               .ShowIncompleteButton = std::ranges::count(CampaignStepsWithGo, mission->StepId) == 0,
               .Go = Guard([this, mission] { helper_.OnMissionItemGoPressed(*mission); }),
               .Incomplete = Guard([this] { Tips().ShowAlertMessageTip("quest_is_incomplete"); }),
               .Collect = Guard(
                   [this, index, mission] { OnCampaignQuestMissionItemCollectPressed(index, mission).Forget(); })},
              Context());
}

Task<> QuestViewController::OnCampaignQuestMissionItemCollectPressed(int index, metagame::Quest::MissionPtr mission) {
    // Held to the end of the method, so unlike in the other tabs no new collect starts until the
    // rows have settled.
    const auto moving = movingRows_.LockIfAvailable();
    if (!moving) co_return;
    const CancellationToken token = tabShown_.Token();
    // The row goes as it looked when it was pressed.
    auto deaf = DisableCacheObserverForThisMethod();
    co_await helper_.CollectMissionItem(mission, /*collectAllMissions=*/false);
    token.ThrowIfCancelled();
    ScrollerGrid& list = *view_->campaignQuestView;
    // A row that has been scrolled out of sight is not animated, but the list is still reloaded
    // below.
    if (auto* row = list.GetView<QuestMissionItem>(index)) co_await row->PlayHide(0.15f, Ease::Linear, token);
    token.ThrowIfCancelled();

    // Reload and redraw come before the observer returns, so that the slides below start from rows
    // already filled.
    SetSelectedQuest(selectedQuestId_);
    Draw(/*fromTop=*/false);
    deaf.Dispose();
    // Its next milestone slides into its place, or else the rows below close the gap.
    const bool stays = QuestRules::IndexOf(selectedQuestMissions_, *mission) == index;
    std::vector<Task<>> moves;
    // With index 2 and six cells, a mission that stays moves only cell 2; one that has left moves
    // cells 2 to 5.
    for (int below = index; below < (stays ? index + 1 : list.CellCount()); ++below) {
        const auto* row = list.GetView<QuestMissionItem>(below);
        // Cells out of sight have no row to move.
        if (!row) continue;
        moves.push_back(stays ? AnimationHelper::PlayFromLeftScreen(row->card->Box(), 0.3f, token)
                              : AnimationHelper::PlayFromHeightDistance(row->card->Box(), -1, 0.2f, token));
    }
    // The moves run side by side, and the lock is kept until the last one ends.
    const Task<> moved = WhenAll(std::move(moves));
    co_await moved;
}

}  // namespace ui
