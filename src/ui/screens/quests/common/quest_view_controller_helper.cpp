/*
 * Collects missions and prizes for the quest screens and shows what a prize holds. Both ways of
 * collecting keep one order: the quest client hands back the rewards, new heroes are introduced,
 * and then the rewards play, so the introduction isn't covered by them. The caller's failure
 * callback goes to the client, since a refusal can come after these tasks have ended.
 */
#include "ui/screens/quests/common/quest_view_controller_helper.h"

#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/progression/quests/metagame_quest_client.h"
#include "ui/framework/flows/reward_flow.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/screen.h"
#include "ui/screens/quests/rows/quest_prize_item.h"

namespace ui {

Task<MissionList> QuestViewControllerHelper::CollectMissionItem(metagame::Quest::MissionPtr mission,
                                                                bool collectAllMissions,
                                                                metagame::FailureCallback failure) {
    // The pair holds the rewards to play first and the collected missions second; the latter go
    // back to the caller.
    const auto collected = Provider().QuestClient().CollectQuestMissions(mission->Quest.QuestId, mission->MissionId,
                                                                         collectAllMissions, {}, std::move(failure));
    co_await TryShowNewHeroesIntro();
    Rewards().Play(collected.first, /*showPopup=*/false);
    co_return collected.second;
}

Task<> QuestViewControllerHelper::CollectProgressQuestPrize(std::string questId, int prizeIndex,
                                                            metagame::FailureCallback failure) {
    const metagame::RewardsOutput rewards = Provider().QuestClient().CollectQuestPrizes(
        questId, prizeIndex, Provider().ConfigCache().QuestConfig().CollectAllPrizes, {}, std::move(failure));
    co_await TryShowNewHeroesIntro();
    Rewards().Play(rewards);
}

Task<> QuestViewControllerHelper::TryShowNewHeroesIntro(CancellationToken token) {
    return Flow().Reward().TryShowNewHeroesIntro(std::move(token));
}

void QuestViewControllerHelper::ShowPrizeTip(const metagame::Quest& quest, int prizeIndex, const QuestPrizeItem& item) {
    constexpr float HeightSpace = 20;
    const auto& rewards = quest.GetPrize(Provider(), prizeIndex).Rewards;
    const metagame::ListedItems items = metagame::RewardEnricher(Provider()).ToItems(rewards);
    // The detailed tip is for a single hero whose item view is showing. A lone hero behind a
    // hidden item view, several items or none get the list of icons. The size is tested before
    // front() is used.
    if (item.itemView->IsVisible() && items.size() == 1 && rewards.front().Category == metagame::Categories::Hero)
        return Tips().ShowItemTip(items.front(), TipPosition::Top, &item.Box(), HeightSpace);
    Tips().ShowItemIconsTip(items, quest.HasCollectedPrize(prizeIndex), TipPosition::Top, &item.Box(), HeightSpace);
}

}  // namespace ui
