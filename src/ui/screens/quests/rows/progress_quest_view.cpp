/*
 * Draws a quest's points, the bar with its chests, and the mission rows, and animates them after a
 * collect. Setup stores the screen's two callbacks, one in the scroller and one here, and these
 * fill the rows and chests whenever they are refreshed. PlayProgressRewardAnimation sends the
 * points off, and AnimatePrizeProgress then lets the number and bar catch up before the chests are
 * filled again.
 */
#include "ui/screens/quests/rows/progress_quest_view.h"

#include "engine/core/frame_loop.h"
#include "engine/motion/tween.h"
#include "engine/views/element.h"
#include "engine/views/views.h"
#include "foundation/audio/events.h"
#include "ui/components/sound.h"

namespace ui {
namespace {

// The points at which the bar is full. It reads the last entry of the list, so the prizes must be
// in rising order of points.
std::int32_t PointsOfLastPrize(const metagame::Quest& quest) {
    return quest.HasPrizes() ? quest.Config().Prizes.back().Progress : 0;
}

}  // namespace

ELEMENT(ProgressQuestView, PreloadedView, prizeProgressText, progressIconImage, prizeProgressBar, rewardAnimationPlayer,
        prizeItemsParent, scroller)

void ProgressQuestView::Setup(const metagame::Quest& quest, std::size_t numberOfMissions, bool resetScroll,
                              SetQuestPrizeItem setPrize, SetQuestMissionItem setMission) {
    scroller->Setup<BaseQuestMissionItem>(
        numberOfMissions, resetScroll,
        [fill = std::move(setMission)](BaseQuestMissionItem& row, int index) { fill(index, row); });

    const auto& prizes = quest.Config().Prizes;
    // Chests are created anew only when their number changes; otherwise a redraw fills the
    // existing ones again.
    if (questPrizeItems_.size() != prizes.size()) {
        prizeItemsParent->DestroyChildren();
        questPrizeItems_.resize(prizes.size());
        for (auto& item : questPrizeItems_) item = &Views::Current().Create<QuestPrizeItem>(*prizeItemsParent);
    }
    const std::int32_t total = PointsOfLastPrize(quest);
    for (std::size_t i = 0; i < prizes.size(); ++i) {
        // Chests and bar are measured against the same total, so the fill reaches a chest at the
        // points that open it.
        const Vec2 place{ProgressBarView::GetBarRatio(prizes[i].Progress, total), 0.5f};
        questPrizeItems_[i]->Box().SetAnchors(place, place);
    }
    // Must be stored before the next call, which runs it for each chest.
    setQuestPrizeItem_ = std::move(setPrize);
    RecalculatePrizeItems();

    prizeProgressText->Show(quest.PrizeProgress);
    prizeProgressBar->Fill(quest.PrizeProgress, total);
}

void ProgressQuestView::RecalculatePrizeItems() {
    for (int index = 0; const Ref<QuestPrizeItem>& item : questPrizeItems_) setQuestPrizeItem_(index++, *item);
}

std::vector<BaseQuestMissionItem*> ProgressQuestView::PlayProgressRewardAnimation(const MissionList& listed,
                                                                                  const MissionList& collected) {
    std::vector<BaseQuestMissionItem*> rows;
    for (const auto& mission : collected) {
        const int index = QuestRules::IndexOf(listed, *mission);
        // A mission that isn't listed has index -1, and one out of sight has no row; neither sends
        // points.
        BaseQuestMissionItem* row = index < 0 ? nullptr : scroller->GetView<BaseQuestMissionItem>(index);
        // A row already in the list is skipped, so its points fly once.
        if (!row || std::ranges::count(rows, row) > 0) continue;
        rewardAnimationPlayer->Play(&row->ProgressIconImageTransform(), &prizeProgressText->Owner(), {});
        rows.push_back(row);
    }
    return rows;
}

Task<> ProgressQuestView::AnimatePrizeProgress(metagame::QuestPtr quest, CancellationToken token) {
    // Until the first points have flown here.
    co_await RealDelay(0.6, token);
    // Gives the number the bar's duration, so both arrive together; only the bar is awaited.
    prizeProgressText->duration = prizeProgressBar->animationSeconds;
    prizeProgressText->CountTo(quest->PrizeProgress);
    const Task<> filled = prizeProgressBar->PlayFill(quest->PrizeProgress, PointsOfLastPrize(*quest), token);
    co_await filled;
    // Waits for the bar, so that a chest doesn't open before the fill has reached it.
    RecalculatePrizeItems();
    for (int index = 0; index < quest->PrizesCount(); ++index) {
        // The chime sounds for each prize waiting now, also for one that was already waiting
        // before.
        if (QuestRules::GetPrizeState(index, *quest) == PrizeState::Complete)
            PlaySound(foundation::EVENTS::PLAY_SFX_QUEST_PRIZE_READY);
    }
}

}  // namespace ui
