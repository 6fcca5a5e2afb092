/*
 * Fills the rows that show one mission each. The base Setup stores the screen's callbacks, undoes
 * earlier animations and draws what all rows share; the derived ones call it first and then add to
 * or overwrite its result. A row can be set up again and again for other missions, so each Setup
 * has to put every changed part back. A locked mission with a waiting time also runs a countdown,
 * driven by OnUpdate.
 */
#include "ui/screens/quests/rows/mission_items.h"

#include <fmt/format.h>

#include "engine/motion/node_tweens.h"
#include "foundation/time/date_time.h"
#include "ui/framework/screen.h"
#include "ui/framework/ui_context.h"

namespace ui {

ELEMENT(BaseQuestMissionItem, Widget, card, canvasGroup, nameText, progressBar, goButton, collectButton, doneMark,
        collectedAlpha, fadeLockedMissions, OnGoPressed, OnIncompletePressed, OnCollectPressed)
ELEMENT(ProgressQuestMissionItem, BaseQuestMissionItem, progressRewardText, lockedText, progressIcon, lockMark)
ELEMENT(QuestMissionItem, BaseQuestMissionItem, itemList, incompleteButton, lockedButton, visualMode)

void BaseQuestMissionItem::Setup(const metagame::Quest::Mission& mission, MissionRowSetup setup, UIContext&) {
    setup_ = std::move(setup);
    // Tweens end before the card is reset, since a running one would go on changing the scale set
    // below. PlayHide leaves the card at scale 0, so without this reset a reused row would stay
    // unseen.
    KillTweens(card->Owner());
    card->Owner().SetScale({1, 1, 1});
    card->Box().SetAnchoredPosition({});

    const MissionState state = mission.State;
    const bool isDone = state == MissionState::Complete || state == MissionState::Collected;
    // Collected missions fade in any row, locked ones only where fadeLockedMissions is set.
    const bool isFaded = state == MissionState::Collected || (state == MissionState::Locked && fadeLockedMissions);
    card->SetSpriteKey(state == MissionState::Complete ? "cardGold" : isFaded ? "cardDone" : "card");
    canvasGroup->SetAlpha(isFaded ? collectedAlpha : 1);
    nameText->SetText(mission.GetLocalizedName());
    ShowCount(mission.Progress, mission.GetCurrentStepMilestone());
    // Comes after ShowCount, as it replaces the "progress / milestone" text.
    if (isDone) progressBar->SetKey("completed");
    goButton->SetVisible(state == MissionState::Incomplete && !setup_.ShowIncompleteButton);
    collectButton->SetVisible(state == MissionState::Complete);
    doneMark->SetActive(state == MissionState::Collected);
}

void BaseQuestMissionItem::ShowCount(std::int64_t progress, std::int64_t milestone) {
    progressBar->Fill(progress, milestone);
    progressBar->SetText(fmt::format("{} / {}", progress, milestone));
}

Task<> BaseQuestMissionItem::PlayHide(float seconds, Ease ease, CancellationToken token) {
    return ScaleTo(card->Owner(), 0, seconds).Ease(ease).Wait(std::move(token));
}

void ProgressQuestMissionItem::Setup(const metagame::Quest::Mission& mission, MissionRowSetup setup,
                                     UIContext& context) {
    BaseQuestMissionItem::Setup(mission, std::move(setup), context);
    progressRewardText->SetText(foundation::ToShortNumber(mission.GetCurrentMilestonePrizeProgress()));
    const bool isLocked = mission.State == MissionState::Locked;
    progressBar->SetVisible(!isLocked);
    lockMark->SetActive(isLocked);
    lockedText->SetText(isLocked ? mission.GetLocalizedLockedText() : "");
}

void QuestMissionItem::Setup(const metagame::Quest::Mission& mission, MissionRowSetup setup, UIContext& context) {
    BaseQuestMissionItem::Setup(mission, std::move(setup), context);
    itemList->Show(setup_.Rewards, context);
    incompleteButton->SetVisible(mission.State == MissionState::Incomplete && setup_.ShowIncompleteButton);
    const std::int64_t milestone = mission.GetCurrentStepMilestone();
    // The bar is hidden only when there is at most one step and its milestone is not above 0.
    progressBar->SetVisible(mission.StepMilestones().size() > 1 || milestone > 0);
    if (visualMode == VisualMode::AssemblyOfHeroes) {
        // Overwrites what the base Setup wrote, "completed" included. The count stops at the
        // milestone: progress 7 of 5 reads "5 / 5".
        ShowCount(std::min(mission.Progress, milestone), milestone);
        progressBar->SetStateToIncomplete();
    }

    const auto& wait = mission.Requirement();
    const bool hasTimer =
        mission.State == MissionState::Locked && (wait.HasRequirementDays() || wait.HasRequirementTime());
    lockedButton->SetVisible(hasTimer);
    // Without a clock the update does nothing, so a row that showed a waiting mission before drops
    // its old countdown here.
    safeClock_.reset();
    if (!hasTimer) return;
    const std::int64_t begun = mission.Quest.UnixCreatedAt;
    // Days count from the midnight of the quest's creation, a time from the moment itself. Created
    // at 15:00, one day ends at the next midnight, nine hours later, while a time of 3600 ends at
    // 16:00.
    lockedTimerFinishAt_ = wait.HasRequirementDays()
                               ? foundation::SafeClock::Midnight(begun) + wait.Days * foundation::SecondsPerDay
                               : begun + wait.Time;
    safeClock_ = context.Provider().SafeClock();
    // The countdown only shows seconds above 0, so 0 makes the first update write its text.
    shownSeconds_ = 0;
    UpdateLockedButtonTimer();
}

void QuestMissionItem::UpdateLockedButtonTimer() {
    if (!safeClock_) return;
    const std::int64_t seconds = lockedTimerFinishAt_ - safeClock_->Now();
    if (seconds <= 0) {
        // Dropping the clock makes this swap of buttons happen once; the mission itself is not
        // changed here.
        safeClock_.reset();
        lockedButton->SetVisible(false);
        collectButton->SetVisible(true);
    } else if (seconds != std::exchange(shownSeconds_, seconds)) {
        // Less than a day left shows a running timer. From one day on the text counts the started
        // day too: 100000 seconds give days = 1 and the text for 2.
        const std::int64_t days = seconds / foundation::SecondsPerDay;
        lockedButton->SetText(days == 0 ? foundation::ToTimer(seconds) : foundation::Localize("wait_n_days", days + 1));
    }
}

}  // namespace ui
