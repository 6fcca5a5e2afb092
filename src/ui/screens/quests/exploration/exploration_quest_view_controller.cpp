/*
 * Runs the map of an exploration event: banners with missions, treasures that count collected
 * banners, and a final reward for collecting them all. UpdateView takes the event and its quest
 * from the caches and redraws every item from them, on presenting and when either cache changes.
 * It finds the event by the id in playerEvent_, so that has to be set before the screen is
 * presented. Pressing an item opens a popup that does the collecting, under a busy lock that
 * admits one at a time. When the event or quest is gone, or the countdown ends, the screen closes.
 */
#include "ui/screens/quests/exploration/exploration_quest_view_controller.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "foundation/localization/game_localization_extensions.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/heroes/hero/hero.h"
#include "metagame/progression/events/metagame_player_event_client.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/wallet/simple_wallet_view_controller.h"
#include "ui/framework/parts/popup_buttons.h"
#include "ui/framework/screen.h"
#include "ui/screens/events/event_visit.h"
#include "ui/screens/quests/screens.h"

namespace ui {

using foundation::Localize;

ELEMENT(ExplorationQuestView, CanvasView, refreshText, infoButton, wallet, heroImage, heroName, particles,
        finalPrizeItem, bannerItems, prizeItems, fogs)
SCREEN(ExplorationQuestViewController, "ExplorationQuestView")

ExplorationQuestViewController::ExplorationQuestViewController(ExplorationQuestView& view, UIContext& context)
    : ViewControllerOf(view, context), helper_(AddComponent<QuestViewControllerHelper>()) {
    AddComponent<SimpleWalletViewController>(*view.wallet, *this).SetCurrencyItems({"hard"});
    AddComponent<InfoButtonVcComponent>(
        *view.infoButton, "event_name_quest_exploration",
        InfoButtonVcComponent::Keys{"quest_exploration_info_1", "quest_exploration_info_2", "quest_exploration_info_3",
                                    "quest_exploration_info_4", "quest_exploration_info_5"});
    // The handler keeps the index, not the group, because UpdateView may replace the quest that
    // owns the groups.
    for (std::size_t index = 0; index < view.bannerItems.size(); ++index)
        OnClick(view.bannerItems[index]->basicButton, [this, index] { return OpenBanner(index); });
    AddCacheObserverCallback(Provider().QuestCache(), &ExplorationQuestViewController::UpdateView);
    AddCacheObserverCallback(Provider().PlayerEventsCache(), &ExplorationQuestViewController::UpdateView);
}

void ExplorationQuestViewController::PresentImplementation() {
    UpdateView();
    // Without a quest, UpdateView has already finished the screen, and the lines below would use a
    // null pointer.
    if (!selectedQuest_) return;
    ShowHero();
    // Each round of the event has the same quest id, and a final reward that is new again.
    if (Provider().LocalPersistence().GetEventSeen(playerEvent_.Id).IsZero()) MarkFinalRewardSeen(false);
    analytics::AnalyticsWrapper::OpenView("ExplorationQuestView");
    MarkEventVisited(Provider(), playerEvent_);
    view_->refreshText->Run(Provider().SafeClock(), selectedQuest_->UnixEndDate, Guard([this] { Finish(); }));
}

void ExplorationQuestViewController::Finish() {
    view_->refreshText->SetKey("event_finished");
    Tips().ShowAlertMessageTip("event_is_over");
    Close();
}

// Null past the last group, as the map may have more banners than the quest has groups. OpenBanner
// doesn't test for it and relies on SetQuestBannerItem hiding such a banner.
const metagame::Quest::GroupMission* ExplorationQuestViewController::GroupAt(std::size_t position) const {
    const auto& groups = selectedQuest_->GroupMissions();
    return position < groups.size() ? &groups[position] : nullptr;
}

// Progress counts the groups already collected, not those merely complete: with 10 groups, 7
// collected and 2 complete, it reads 7 of 10.
ExplorationQuestViewController::Heading ExplorationQuestViewController::FinalHeading() const {
    const auto& groups = selectedQuest_->GroupMissions();
    return {Localize("event_exploration_final_mission_title"), Localize("event_exploration_final_mission_description"),
            std::ranges::count(groups, MissionState::Collected, &GroupMission::GetState), std::ssize(groups)};
}

// The event's own flag is asked first, because the count stays full after the reward has been
// collected. With 10 groups, 9 collected is Incomplete and 10 is Complete until that flag is set.
MissionState ExplorationQuestViewController::FinalState() const {
    if (playerEvent_.CollectedRewards) return MissionState::Collected;
    const Heading all = FinalHeading();
    return all.Progress >= all.Milestone ? MissionState::Complete : MissionState::Incomplete;
}

std::string ExplorationQuestViewController::FinalSeenKey() const {
    return "ExplorationQuestViewController." + selectedQuest_->QuestId + ".final_reward";
}

// Redraws at once, because local persistence isn't among the observed caches and the dot would
// otherwise lag behind.
void ExplorationQuestViewController::MarkFinalRewardSeen(bool isSeen) {
    Provider().LocalPersistence().SetViewSeen(FinalSeenKey(), isSeen);
    SetFinalQuestPrizeItem();
}

void ExplorationQuestViewController::UpdateView() {
    const metagame::PlayerEvent* event = Provider().PlayerEventsCache().TryGetPlayerEventById(playerEvent_.Id);
    const metagame::QuestPtr quest = event ? Provider().QuestCache().GetQuestById(event->Key) : nullptr;
    if (!quest) return Finish();
    // Both are replaced only after both were found, so the event and the quest stay a matching
    // pair.
    playerEvent_ = *event;
    selectedQuest_ = quest;
    for (std::size_t index = 0; index < view_->bannerItems.size(); ++index) SetQuestBannerItem(index);
    for (std::size_t index = 0; index < view_->prizeItems.size(); ++index) SetQuestPrizeItem(index);
    SetFinalQuestPrizeItem();
}

void ExplorationQuestViewController::ShowHero() {
    if (playerEvent_.Rewards.empty()) return;
    const auto prize = metagame::RewardEnricher(Provider()).ToItem(playerEvent_.Rewards.front());
    const auto* hero = dynamic_cast<const metagame::Hero*>(prize.get());
    // A first reward that isn't a hero leaves the picture and the name untouched.
    if (!hero) return;
    view_->heroImage->Set3dAsset(ToHeroUIAssetName(*hero));
    view_->heroName->SetKey("exploration_win_hero", foundation::ToLocalizedHeroName(hero->HeroKey()));
}

void ExplorationQuestViewController::SetQuestBannerItem(std::size_t index) {
    const GroupMission* group = GroupAt(index);
    view_->bannerItems[index]->SetVisible(group && group->HasMissions());
    if (group) view_->bannerItems[index]->Setup(static_cast<int>(index) + 1, group->GetState());
    // Fogs and banners go by the same index, so there has to be a fog for every banner. The fog
    // lifts when its group is collected, and a place without a group has none.
    view_->fogs.at(index)->SetActive(group && group->GetState() != MissionState::Collected);
}

// A treasure's dot depends on its state alone, so the extra flag is false. The press keeps the
// index and looks the treasure up again.
void ExplorationQuestViewController::SetQuestPrizeItem(std::size_t index) {
    const GroupMission* group = TreasureAt(index);
    view_->prizeItems[index]->SetVisible(group != nullptr);
    if (!group) return;
    view_->prizeItems[index]->Setup(group->GetProgress(), group->Milestone(),
                                    QuestRules::GetStateFromMission(group->GetState()), false,
                                    Guard([this, index] { OpenTreasure(index).Forget(); }));
}

void ExplorationQuestViewController::SetFinalQuestPrizeItem() {
    const Heading all = FinalHeading();
    // New until the player opens it once, even while it is far from complete. The collected flag
    // is tested too, so an old reward doesn't light up.
    const bool isNew = !playerEvent_.CollectedRewards && !Provider().LocalPersistence().GetViewSeen(FinalSeenKey());
    view_->finalPrizeItem->Setup(all.Progress, all.Milestone, QuestRules::GetStateFromMission(FinalState()), isNew,
                                 Guard([this] { OpenFinalReward().Forget(); }));
}

Task<> ExplorationQuestViewController::OpenBanner(std::size_t index) {
    // A collected banner has nothing left to give, so it returns before taking the busy lock.
    if (GroupAt(index)->GetState() == MissionState::Collected) co_return;
    const auto busy = BeBusy();
    if (!busy) co_return;
    const CancellationToken dismissed = DismissCancellationToken();
    // The treasures count on only when the particles have reached them.
    const auto deaf = DisableCacheObserverForThisMethod();
    const auto popup = co_await CreateQuestMissionPopupViewController(Factory(), dismissed);
    popup->Setup(Localize("quest_n", index + 1), GroupAt(index)->Missions.front()->GetLocalizedName(), *GroupAt(index),
                 /*showRewardsPopup=*/false);
    co_await Ask(popup);
    // Leaves the coroutine if the screen was dismissed behind the popup, so nothing below touches
    // its view.
    dismissed.ThrowIfCancelled();
    // The server may refuse them while the particles fly.
    const metagame::RewardsOutput& rewards = popup->RewardsOutput();
    // Nothing was collected, but cache changes went unheard while the popup was open, so the view
    // catches up here.
    if (!rewards.HasAny()) co_return UpdateView();
    // The server may have sent the quests anew while the popup was open.
    if (const auto quest = Provider().QuestCache().GetQuestById(playerEvent_.Key)) selectedQuest_ = quest;

    // Just this banner is redrawn now. The treasures keep their old counts until UpdateView runs
    // after the flight.
    SetQuestBannerItem(index);
    SendParticlesToTreasures(index);
    // Touches are blocked so that no other item is opened halfway through, and the token lets a
    // dismissal end the wait.
    const Task<> flown = WithBlockTouches(Delay(0.8, dismissed));
    co_await flown;
    co_await helper_.TryShowNewHeroesIntro(dismissed);
    UpdateView();
    // This is a reference into the popup, which the local pointer keeps alive, so a refusal that
    // arrived during the flight is seen here.
    Rewards().Play(rewards);
}

// A banner can count for several treasures, and particles fly to each one whose config lists its
// id. The loop ends at the first item without a treasure, since treasures fill the items from the
// front.
void ExplorationQuestViewController::SendParticlesToTreasures(std::size_t bannerIndex) {
    for (std::size_t index = 0; index < view_->prizeItems.size() && TreasureAt(index); ++index) {
        if (std::ranges::count(TreasureAt(index)->Config->MissionIds, GroupAt(bannerIndex)->Id()) > 0)
            view_->particles->Play(&view_->bannerItems[bannerIndex]->Owner(), &view_->prizeItems[index]->Owner(), {});
    }
}

Task<> ExplorationQuestViewController::OpenTreasure(std::size_t index) {
    if (TreasureAt(index)->GetState() == MissionState::Collected) co_return;
    const auto busy = BeBusy();
    if (!busy) co_return;
    const auto popup = co_await CreateQuestMissionPopupViewController(Factory(), DismissCancellationToken());
    // Looked up after the await, because the cache observer is on and may have replaced the quest
    // in the meantime.
    const GroupMission& treasure = *TreasureAt(index);
    std::string banners;
    // Joins the ids with commas and no spaces: banners 1, 2 and 3 give "1,2,3".
    for (const GroupMission* banner : treasure.GroupMissions) banners += (banners.empty() ? "" : ",") + banner->Id();
    popup->Setup(Localize("treasure_quest_n", index + 1), Localize("complete_quests_to_receive_rewards", banners),
                 treasure, /*showRewardsPopup=*/true);
    // No redraw follows, as the observer stays on here and calls UpdateView when the quest
    // changes.
    co_await PresentStackPopup(popup);
}

Task<> ExplorationQuestViewController::OpenFinalReward() {
    if (playerEvent_.CollectedRewards) co_return;
    const auto busy = BeBusy();
    if (!busy) co_return;
    // Opening is enough to count as seen. If the reward is complete, its dot stays lit all the
    // same, because the state lights it too.
    MarkFinalRewardSeen(true);
    const CancellationToken dismissed = DismissCancellationToken();
    const auto popup = co_await CreateQuestMissionPopupViewController(Factory(), dismissed);
    // The popup runs this callback later, so the event is captured as a copy: UpdateView may
    // overwrite playerEvent_ while the popup is open.
    popup->Setup(FinalHeading(), FinalState(), playerEvent_.Rewards, /*showRewardsPopup=*/true,
                 [&provider = Provider(), event = playerEvent_] {
                     // When the client gives no value, the popup gets empty rewards instead.
                     return provider.PlayerEventClient()
                         .CollectPlayerEventRewards(event, {}, {})
                         .value_or(metagame::RewardsOutput());
                 });
    co_await Ask(popup);
    // A dismissed screen skips the redraw. Nothing else is left to do, so there is no need to
    // throw as OpenBanner does.
    if (!dismissed.IsCancelled()) UpdateView();
}

}  // namespace ui
