#include "ui/screens/quests/exploration/quest_mission_popup_view_controller.h"

#include <fmt/format.h>

#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/quests/metagame_quest_client.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(QuestMissionPopupView, CanvasView, titleText, descriptionText, progressBar, itemList, goButton, collectButton,
        closeButton)
SCREEN(QuestMissionPopupViewController, "QuestMissionPopupView")

QuestMissionPopupViewController::QuestMissionPopupViewController(QuestMissionPopupView& view, UIContext& context)
    : ViewControllerOf(view, context), helper_(AddComponent<QuestViewControllerHelper>()) {
    OnClick(view.goButton, &QuestMissionPopupViewController::OnGoClicked);
    OnClick(view.collectButton, &QuestMissionPopupViewController::OnCollectClicked);
    OnClick(view.closeButton, [this] { Close(); });
}

void QuestMissionPopupViewController::Setup(const Heading& heading, const metagame::Quest::GroupMission& groupMission,
                                            bool showRewardsPopup) {
    if (groupMission.HasMissions()) ownMission_ = groupMission.Quest.Share(*groupMission.Missions.front());
    Setup(heading, groupMission.GetState(), groupMission.Rewards(), showRewardsPopup,
          [this, questId = groupMission.Quest.QuestId, id = groupMission.Id()] { return CollectGroup(questId, id); });
}

void QuestMissionPopupViewController::Setup(const Heading& heading, MissionState missionState,
                                            const std::vector<metagame::Reward>& rewards, bool showRewardsPopup,
                                            std::function<metagame::RewardsOutput()> collectRewards) {
    showRewardsPopup_ = showRewardsPopup;
    collectRewards_ = std::move(collectRewards);
    view_->titleText->SetText(heading.Title);
    view_->descriptionText->SetText(heading.Description);
    view_->progressBar->Fill(heading.Progress, heading.Milestone);
    view_->progressBar->SetText(fmt::format("{} / {}", heading.Progress, heading.Milestone));
    view_->itemList->Show(rewards, Context());
    view_->goButton->SetVisible(missionState == MissionState::Incomplete);
    view_->collectButton->SetVisible(missionState == MissionState::Complete);
    view_->closeButton->SetVisible(missionState == MissionState::Collected);
}

void QuestMissionPopupViewController::OnGoClicked() {
    if (!ownMission_) return Close();
    helper_.OnMissionItemGoPressed(*ownMission_);
}

Task<> QuestMissionPopupViewController::OnCollectClicked() {
    const auto collect = std::exchange(collectRewards_, {});
    if (collect) rewardsOutput_ = collect();
    const bool showsRewards = collect && showRewardsPopup_ && rewardsOutput_.HasAny();
    if (showsRewards) co_await helper_.TryShowNewHeroesIntro(DismissCancellationToken());
    // First, as it would take the rewards' popup along.
    Close();
    if (showsRewards) Rewards().Play(rewardsOutput_);
}

// One press collects the group's own mission, and then the group.
metagame::RewardsOutput QuestMissionPopupViewController::CollectGroup(const std::string& questId,
                                                                      const std::string& groupId) {
    metagame::RewardsOutput rewards;
    const metagame::QuestPtr quest = Provider().QuestCache().GetQuestById(questId);
    if (!quest) return rewards;
    const metagame::Quest::GroupMission& group = quest->GetGroupMission(groupId);
    metagame::MetagameQuestClient& client = Provider().QuestClient();
    if (group.HasMissions() && group.Missions.front()->State == MissionState::Complete)
        rewards.Sum(client.CollectQuestMissions(questId, group.Missions.front()->MissionId, false, {}, {}).first);
    if (group.GetState() == MissionState::Complete)
        rewards.Sum(client.CollectQuestGroupMission(questId, groupId, {}, {}));
    return rewards;
}

}  // namespace ui
