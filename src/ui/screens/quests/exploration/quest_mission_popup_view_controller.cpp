/*
 * Fills a popup with a mission's texts, rewards and progress, and picks its button by state. A
 * group mission is looked up by its ids each time it is drawn, while a plain heading stays as it
 * was given. Both ways in store a collect callback, which one press takes out and runs. What it
 * returns is kept in rewardsOutput_, for the opener to read or for the popup to play once it has
 * closed.
 */
#include "ui/screens/quests/exploration/quest_mission_popup_view_controller.h"

#include <fmt/format.h>

#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/quests/metagame_quest_client.h"
#include "ui/framework/keep_drawn.h"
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
    KeepDrawn(*this, [this] { DrawGroup(); });
}

void QuestMissionPopupViewController::Setup(const std::string& title, const std::string& description,
                                            const metagame::Quest::GroupMission& groupMission, bool showRewardsPopup) {
    // Only the ids are kept, so DrawGroup and CollectGroup each look the group up anew in the
    // cache.
    questId_ = groupMission.Quest.QuestId;
    groupId_ = groupMission.Id();
    // This heading leaves progress and milestone at 0, so the bar reads "0 / 0" until DrawGroup
    // brings the group's own figures.
    Setup({title, description}, groupMission.GetState(), groupMission.Rewards(), showRewardsPopup,
          [this] { return CollectGroup(); });
}

void QuestMissionPopupViewController::DrawGroup() {
    // What was collected stays on show until the popup has gone.
    if (groupId_.empty() || !collectRewards_) return;
    const metagame::QuestPtr quest = Provider().QuestCache().GetQuestById(questId_);
    if (!quest) return Close();
    const metagame::Quest::GroupMission& group = quest->GetGroupMission(groupId_);
    // A group without missions of its own counts for itself, and ownMission_ stays as it was.
    if (!group.HasMissions()) return ShowProgress(group.GetProgress(), group.Milestone(), group.GetState());
    // The first mission supplies the numbers and the target of the go button, but the buttons
    // still follow the state of the group.
    ownMission_ = quest->Share(*group.Missions.front());
    ShowProgress(ownMission_->Progress, ownMission_->GetCurrentStepMilestone(), group.GetState());
}

void QuestMissionPopupViewController::Setup(const Heading& heading, MissionState missionState,
                                            const std::vector<metagame::Reward>& rewards, bool showRewardsPopup,
                                            std::function<metagame::RewardsOutput()> collectRewards) {
    showRewardsPopup_ = showRewardsPopup;
    collectRewards_ = std::move(collectRewards);
    view_->titleText->SetText(heading.Title);
    view_->descriptionText->SetText(heading.Description);
    view_->itemList->Show(rewards, Context());
    ShowProgress(heading.Progress, heading.Milestone, missionState);
}

// The three states exclude each other, so at most one button shows, and a locked mission has none.
void QuestMissionPopupViewController::ShowProgress(std::int64_t progress, std::int64_t milestone, MissionState state) {
    view_->progressBar->Fill(progress, milestone);
    view_->progressBar->SetText(fmt::format("{} / {}", progress, milestone));
    view_->goButton->SetVisible(state == MissionState::Incomplete);
    view_->collectButton->SetVisible(state == MissionState::Complete);
    view_->closeButton->SetVisible(state == MissionState::Collected);
}

void QuestMissionPopupViewController::OnGoClicked() {
    // With no mission of its own there is no place to go to, so the popup just closes.
    if (!ownMission_) return Close();
    helper_.OnMissionItemGoPressed(*ownMission_);
}

Task<> QuestMissionPopupViewController::OnCollectClicked() {
    // Taking the callback out lets it run once: a second press finds it empty and only closes. It
    // also makes DrawGroup return early from here on.
    const auto collect = std::exchange(collectRewards_, {});
    if (collect) rewardsOutput_ = collect();
    const bool showsRewards = collect && showRewardsPopup_ && rewardsOutput_.HasAny();
    // The intro is awaited while the popup is still open, and dismissing the popup cancels the
    // wait.
    if (showsRewards) co_await helper_.TryShowNewHeroesIntro(DismissCancellationToken());
    // First, as it would take the rewards' popup along.
    Close();
    if (showsRewards) Rewards().Play(rewardsOutput_);
}

// One press collects the group's own mission, and then the group.
metagame::RewardsOutput QuestMissionPopupViewController::CollectGroup() {
    metagame::RewardsOutput rewards;
    const metagame::QuestPtr quest = Provider().QuestCache().GetQuestById(questId_);
    if (!quest) return rewards;
    const metagame::Quest::GroupMission& group = quest->GetGroupMission(groupId_);
    metagame::MetagameQuestClient& client = Provider().QuestClient();
    // Handed to both client calls, to empty the stored rewards if the collecting is refused.
    const auto refused = Guard([this] { rewardsOutput_ = {}; });
    if (group.HasMissions() && group.Missions.front()->State == MissionState::Complete)
        rewards.Sum(client.CollectQuestMissions(questId_, group.Missions.front()->MissionId, false, {}, refused).first);
    // The state is read after the mission's own collect, so a group which that step completes is
    // collected by the same press.
    if (group.GetState() == MissionState::Complete)
        rewards.Sum(client.CollectQuestGroupMission(questId_, groupId_, {}, refused));
    return rewards;
}

}  // namespace ui
