/*
 * Runs the five-day bootcamp quest. Tabs pick a day, SelectDay stores it, and SetupView rebuilds
 * everything from the quest cache: tab icons, prize track and either the day's missions or, while
 * the day is locked, a preview of its rewards. The rows call back into this controller with
 * indexes into selectedDayMissions_ and the quest's prizes. dayShown_ is cancelled when another
 * day is chosen or the screen is dismissed, which stops work that was started for the day before.
 */
#include "ui/screens/facilities/bootcamp/bootcamp_view_controller.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "engine/assets/assets.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/economy/rewards/reward_helper.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/quests/quests.h"
#include "ui/components/wallet/simple_wallet_view_controller.h"
#include "ui/framework/screen.h"

namespace ui {
namespace {

// In the order of the days, as the tabs take their badge by day - 1. The length of this list also
// sets the number of days.
constexpr metagame::BadgeType BootcampDayBadges[] = {
    metagame::BadgeType::PendingBootcampQuestDay1, metagame::BadgeType::PendingBootcampQuestDay2,
    metagame::BadgeType::PendingBootcampQuestDay3, metagame::BadgeType::PendingBootcampQuestDay4,
    metagame::BadgeType::PendingBootcampQuestDay5};
constexpr int BootcampDays = std::size(BootcampDayBadges);

// Takes the analytics call as a parameter, so opening and closing report the same three counts in
// the same order.
void ReportBootcamp(void (*report)(std::int32_t, std::int32_t, std::int32_t), const metagame::Quest& quest) {
    const QuestRules::Points points = QuestRules::CountPoints(quest);
    report(points.NotCollected, points.Collected, points.ConvertedToRewards);
}

}  // namespace

ELEMENT(BootcampView, CanvasView, tabBarView, simpleWalletView, refreshText, progressQuestView,
        loginDayRewardsContainer, loginDayRewardsMessage, loginDayRewards)
SCREEN(BootcampViewController, "BootcampView")

BootcampViewController::BootcampViewController(BootcampView& view, UIContext& context)
    : ViewControllerOf(view, context),
      helper_(AddComponent<QuestViewControllerHelper>()),
      selectedQuest_(Provider().QuestCache().GetQuestById(metagame::Quests::Bootcamp)) {
    // Without the quest no tabs and no observer are set up. PresentImplementation then finishes at
    // once, and DismissImplementation skips its report.
    if (!selectedQuest_) return;
    AddComponent<SimpleWalletViewController>(*view.simpleWalletView, *this).SetCurrencyItems({"soft", "hard"});
    TipRegister().AddMessageTip("item_description_quest_quest_prize_bootcamp",
                                *view.progressQuestView->progressIconImage, TipPosition::Bottom);
    for (int day = 1; day <= BootcampDays; ++day) {
        // Days count from 1, but tabs and badges from 0.
        view.tabBarView->AddButton(foundation::Localize("day_n_label", day), {}, BootcampDayBadges[day - 1], {},
                                   Guard([this, day] { SelectDay(day); }));
    }
    AddCacheObserverCallback(Provider().QuestCache(), [this] { SetupView(); });
}

void BootcampViewController::PresentImplementation() {
    if (!selectedQuest_) return Finish();
    // Goes back from the last day to the newest one that is open. It stops at day 1 even if that
    // is locked, so there is always a tab to select.
    int newestDay = BootcampDays;
    while (newestDay > 1 && IsDayLocked(newestDay)) --newestDay;
    view_->tabBarView->SelectTab(newestDay - 1);
    view_->refreshText->Run(Provider().SafeClock(), selectedQuest_->UnixEndDate, Guard([this] { Finish(); }));
    ReportBootcamp(analytics::AnalyticsWrapper::OpenBootcampQuestView, *selectedQuest_);
}

void BootcampViewController::DismissImplementation() {
    // Keeps a collecting that is still waiting from animating a screen that is gone, and its
    // failure from closing it again.
    dayShown_.Cancel();
    if (selectedQuest_) ReportBootcamp(analytics::AnalyticsWrapper::CloseBootcampQuestView, *selectedQuest_);
}

void BootcampViewController::Finish() {
    view_->refreshText->SetKey("event_finished");
    Tips().ShowAlertMessageTip("event_is_over");
    Close();
}

MissionList BootcampViewController::GetDayMissions(int dayNumber) const {
    MissionList missions = QuestRules::GetMissions(*selectedQuest_);
    // The requirement counts days from 0: a mission that asks for 0 days belongs to day 1, one
    // that asks for 4 to day 5.
    std::erase_if(missions, [&](const auto& mission) { return mission->Requirement().Days + 1 != dayNumber; });
    return missions;
}

bool BootcampViewController::IsDayLocked(int dayNumber) const {
    const MissionList missions = GetDayMissions(dayNumber);
    // The first mission speaks for the whole day. A day without missions counts as locked, and
    // checking that first keeps front() off an empty list.
    return missions.empty() || missions.front()->State == MissionState::Locked;
}

void BootcampViewController::SelectDay(int dayNumber) {
    // Changing the day cancels the old source and puts a fresh one in its place, so tokens taken
    // from now on belong to the new day. Choosing the same day again leaves running work alone.
    if (std::exchange(selectedDayNumber_, dayNumber) != dayNumber) std::exchange(dayShown_, {}).Cancel();
    SetupView(/*fromTop=*/true);
}

void BootcampViewController::SetupView(bool fromTop) {
    // Each log-in and each refresh brings new objects.
    const metagame::QuestPtr quest = Provider().QuestCache().GetQuestById(metagame::Quests::Bootcamp);
    if (!quest) return Finish();
    // Must be replaced before the loop below, since IsDayLocked and GetDayMissions read the
    // missions from it.
    selectedQuest_ = quest;
    for (int day = 1; day <= BootcampDays; ++day) {
        const char* icon = IsDayLocked(day) ? "iconLock" : "iconWhistle";
        view_->tabBarView->GetButton(day - 1).SetIcon(Assets::Current().GetSprite(icon));
    }
    // Filled before the panel's Setup, because the row functions given to the panel look missions
    // up in this list.
    selectedDayMissions_ = QuestRules::GetSortedMissions(GetDayMissions(selectedDayNumber_), QuestRules::AllStates);
    const bool isOpen = !selectedDayMissions_.empty() && selectedDayMissions_.front()->State != MissionState::Locked;
    // A locked day passes zero missions, so the prize track stays while the rewards container
    // takes the place of the rows.
    view_->progressQuestView->Setup(
        *quest, isOpen ? selectedDayMissions_.size() : 0, fromTop,
        Guard([this](int index, QuestPrizeItem& item) { SetProgressQuestPrizeItem(index, item); }),
        Guard([this](int index, BaseQuestMissionItem& row) { SetProgressQuestMissionItem(index, row); }));
    view_->loginDayRewardsContainer->SetActive(!isOpen);
    if (!isOpen) ShowLoginDayRewards();
}

void BootcampViewController::ShowLoginDayRewards() {
    std::vector<metagame::Reward> rewards;
    for (const auto& mission : selectedDayMissions_) {
        // Gathers the rewards of all milestones, not just the current one, so the preview shows
        // what the whole day can bring.
        for (const auto& milestone : mission->Config->MilestonesRewards)
            rewards.insert(rewards.end(), milestone.begin(), milestone.end());
    }
    view_->loginDayRewardsMessage->SetKey("login_n_days_to_unlock", selectedDayNumber_);
    view_->loginDayRewards->Show(metagame::RewardHelper::SumRewards(rewards), Context());
}

void BootcampViewController::SetProgressQuestPrizeItem(int prizeIndex, QuestPrizeItem& item) {
    const auto& prize = selectedQuest_->GetPrize(Provider(), prizeIndex);
    const PrizeState state = QuestRules::GetPrizeState(prizeIndex, *selectedQuest_);
    const auto pressed = Guard([this, prizeIndex, &item] { OnProgressQuestPrizeItemPressed(prizeIndex, item); });
    const bool isLast = prizeIndex == selectedQuest_->PrizesCount() - 1;
    // Chests stand for all prizes but the last, which shows its first reward as an item. With five
    // prizes that is index 4. A last prize without rewards falls back to a chest, so front() isn't
    // called on an empty list.
    if (!isLast || prize.Rewards.empty()) return item.SetupForChest(prize.Progress, state, pressed, isLast);
    item.SetupForItemView(prize.Progress, metagame::RewardEnricher(Provider()).ToItem(prize.Rewards.front()), state,
                          pressed, isLast);
}

void BootcampViewController::OnProgressQuestPrizeItemPressed(int prizeIndex, QuestPrizeItem& item) {
    // The state is worked out again at the press, as it may have changed since the row was filled.
    // Just a complete prize is collected; in any other state the press shows the prize's tip.
    if (QuestRules::GetPrizeState(prizeIndex, *selectedQuest_) != PrizeState::Complete)
        return helper_.ShowPrizeTip(*selectedQuest_, prizeIndex, item);
    helper_.CollectProgressQuestPrize(selectedQuest_->QuestId, prizeIndex, CloseOnFailure()).Forget();
}

void BootcampViewController::SetProgressQuestMissionItem(int index, BaseQuestMissionItem& row) {
    const auto mission = selectedDayMissions_.at(static_cast<std::size_t>(index));
    std::vector<metagame::Reward> rewards = mission->GetCurrentMilestoneRewards();
    // The points for the prize track aren't part of the milestone's rewards, so they are added
    // here, in front of the others.
    rewards.insert(rewards.begin(), {"quest", "quest_prize_bootcamp", mission->GetCurrentMilestonePrizeProgress()});
    row.Setup(*mission,
              {.Rewards = std::move(rewards),
               .Go = Guard([this, mission] { helper_.OnMissionItemGoPressed(*mission); }),
               .Collect = Guard([this, mission] { OnProgressQuestMissionItemCollectPressed(mission).Forget(); })},
              Context());
}

Task<> BootcampViewController::OnProgressQuestMissionItemCollectPressed(metagame::Quest::MissionPtr mission) {
    // Taken before the wait, so it belongs to the day on which the button was pressed.
    const CancellationToken token = dayShown_.Token();
    // The row stays where it is.
    auto deaf = DisableCacheObserverForThisMethod();
    const Task<MissionList> collecting = helper_.CollectMissionItem(mission, false, CloseOnFailure());
    // The observer is off just while the collecting is being started. It is back on before the
    // wait, so changes that come later still refresh the screen.
    deaf.Dispose();
    const MissionList collected = co_await collecting;
    // By now the player may have gone to another day, and selectedDayMissions_ would hold that
    // day's missions. The animations below must not run on those.
    token.ThrowIfCancelled();
    ProgressQuestView& panel = *view_->progressQuestView;
    panel.PlayProgressRewardAnimation(selectedDayMissions_, collected);
    panel.RecalculateMissionItems();
    co_await panel.AnimatePrizeProgress(selectedQuest_, token);
}

metagame::FailureCallback BootcampViewController::CloseOnFailure() {
    // The token is copied when the callback is made. A failure that arrives after the day was
    // changed or the screen dismissed therefore closes nothing.
    return Guard([this, token = dayShown_.Token()] {
        if (!token.IsCancelled()) Close();
    });
}

}  // namespace ui
