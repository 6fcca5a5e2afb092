#pragma once

#include <functional>

#include "ui/components/amounts/counting_number.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/framework/view.h"
#include "ui/screens/popups/flights/reward_animation_player.h"
#include "ui/screens/quests/rows/mission_items.h"
#include "ui/screens/quests/rows/quest_prize_item.h"

namespace ui {

// A quest whose missions bring points: the points, their bar with the chests along it, and the missions below. Its
// screen fills each chest and each row.
class ProgressQuestView final : public PreloadedView {
public:
    using SetQuestPrizeItem = std::function<void(int index, QuestPrizeItem&)>;
    using SetQuestMissionItem = std::function<void(int index, BaseQuestMissionItem&)>;

    Ref<CountingNumber> prizeProgressText;
    Ref<Picture> progressIconImage;
    Ref<ProgressBarView> prizeProgressBar;
    Ref<RewardAnimationPlayer> rewardAnimationPlayer;
    Ref<Node> prizeItemsParent;
    Ref<ScrollerGrid> scroller;

    void Setup(const metagame::Quest& quest, std::size_t numberOfMissions, bool resetScroll, SetQuestPrizeItem setPrize,
               SetQuestMissionItem setMission);
    void RecalculateMissionItems() { scroller->RecalculateData(); }
    void RecalculatePrizeItems();

    // Lets points fly from those of the listed missions that were collected, and gives their rows as far as they are
    // in sight.
    std::vector<BaseQuestMissionItem*> PlayProgressRewardAnimation(const MissionList& listed,
                                                                   const MissionList& collected);
    // Bar and number run up to the quest's points; then the chests are filled anew, with a chime for those that wait.
    Task<> AnimatePrizeProgress(metagame::QuestPtr quest, CancellationToken token);

private:
    std::vector<Ref<QuestPrizeItem>> questPrizeItems_;
    SetQuestPrizeItem setQuestPrizeItem_;
};

}  // namespace ui
