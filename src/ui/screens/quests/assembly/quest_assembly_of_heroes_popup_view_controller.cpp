/*
 * Shows the stages of the assembly quest with their rewards, and leads to the gym, the store and
 * the summon screen. UpdateView reads the quest from the cache each time and rebuilds the stage
 * text, the timer and the mission rows. Collecting sends a request through the quest client and
 * plays the rewards it returns. The three navigation buttons pass CheckClubHas first, then create
 * their screen and present it in the club tab of the main hub.
 */
#include "ui/screens/quests/assembly/quest_assembly_of_heroes_popup_view_controller.h"

#include "foundation/storage/local_persistence_player.h"
#include "foundation/util/text_utils.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/quests/metagame_quest_client.h"
#include "metagame/progression/quests/quests.h"
#include "ui/components/colors.h"
#include "ui/framework/parts/popup_buttons.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/facilities/screens.h"
#include "ui/screens/quests/screens.h"
#include "ui/screens/store/currency/store_view_controller.h"
#include "ui/screens/store/screens.h"
#include "ui/screens/summon/screens.h"

namespace ui {

using AssemblyPopup = QuestAssemblyOfHeroesPopupViewController;
using metagame::Quests::AssemblyOfHeroes;

ELEMENT(QuestAssemblyOfHeroesPopupView, CanvasView, timerText, stageText, missionText, missionItems, infoButton,
        ascensionButton, storeButton, tavernButton)
SCREEN(QuestAssemblyOfHeroesPopupViewController, "QuestAssemblyOfHeroesPopupView")

AssemblyPopup::QuestAssemblyOfHeroesPopupViewController(QuestAssemblyOfHeroesPopupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    AddComponent<InfoButtonVcComponent>(
        *view.infoButton, "assembly_of_heroes",
        InfoButtonVcComponent::Keys{"assembly_of_heroes_info_1", "assembly_of_heroes_info_2",
                                    "assembly_of_heroes_info_3"});
    OnClick(view.ascensionButton, &AssemblyPopup::OnAscensionButtonClicked);
    OnClick(view.storeButton, &AssemblyPopup::OnStoreButtonClicked);
    OnClick(view.tavernButton, &AssemblyPopup::OnTavernButtonClicked);
    AddCacheObserverCallback(Provider().QuestCache(), &AssemblyPopup::UpdateView, ObserverType::Focus);
}

void AssemblyPopup::PresentImplementation() {
    Provider().LocalPersistence().SetViewSeen(AssemblyOfHeroes, true);
}

void AssemblyPopup::UpdateView() {
    const metagame::QuestPtr quest = Provider().QuestCache().GetQuestById(AssemblyOfHeroes);
    // A quest that has ended or has no missions closes the popup. The search below also relies on
    // this, since it takes end() - 1 and needs at least one mission.
    if (!quest || quest->Missions().empty()) return Close();
    const auto& missions = quest->Missions();

    // The first that is under way, or else the last.
    const auto stage = std::ranges::find(missions.begin(), missions.end() - 1, MissionState::Incomplete,
                                         &metagame::Quest::Mission::State);
    // The search leaves out the last mission and returns its position when no earlier one is
    // incomplete. With three missions, a second that is the first incomplete one gives stage 2; if
    // the first two are complete, it gives 3, whatever the state of the third.
    view_->stageText->SetKey("assembly_stage_n", stage - missions.begin() + 1);
    const bool isLast = stage == missions.end() - 1;
    view_->missionText->SetKey(isLast ? "collect_n_elite_heroes_to_finish" : "collect_n_elite_heroes_to_reach_stage",
                               stage->GetCurrentStepMilestone(), foundation::ColorUtils::ToRGBHex(Colors::Tier::Elite));
    view_->timerText->Run(Provider().SafeClock(), quest->UnixEndDate);
    // The index moves on only when a row is filled. With three missions and five rows it stops at
    // 3, and the last two rows are hidden; missions beyond the number of rows aren't shown.
    for (std::size_t index = 0; const Ref<QuestMissionItem>& row : view_->missionItems) {
        row->SetVisible(index < missions.size());
        if (index < missions.size()) SetMissionItem(missions[index++], *row);
    }
}

void AssemblyPopup::SetMissionItem(const metagame::Quest::Mission& mission, QuestMissionItem& row) {
    // The callback keeps its own copy of the mission id, because it runs on a later click, when
    // the quest data this reference points to may have been replaced.
    row.Setup(mission,
              {.Rewards = mission.GetCurrentMilestoneRewards(),
               .ShowIncompleteButton = true,
               .Collect = Guard([this, id = mission.MissionId] { Collect(id); })},
              Context());
}

void AssemblyPopup::Collect(const std::string& missionId) {
    const std::string questId(AssemblyOfHeroes);
    // Nothing is awaited here: the returned rewards go straight to the animator.
    Rewards().Play(Provider().QuestClient().CollectQuestMissions(questId, missionId, false, {}, {}).first);
}

// Returns only if both the club and the given feature are unlocked. Otherwise it shows the reason
// for the first one that is locked and throws, which ends the click handler before it creates a
// screen. With both locked, the player reads about the club, because it is checked first.
void AssemblyPopup::CheckClubHas(metagame::FeatureFlag feature) {
    for (const metagame::FeatureFlag needed : {metagame::FeatureFlag::ClubScreen, feature}) {
        std::string lockText;
        if (Provider().FeatureFlagCache().CheckStage(needed, lockText, "complete_stage_to_unlock")) continue;
        Tips().ShowAlertMessageTip(lockText);
        throw TaskCancelled();
    }
}

Task<> AssemblyPopup::OnAscensionButtonClicked() {
    CheckClubHas(metagame::FeatureFlag::Gym);
    const auto gym = co_await CreateGymViewController(Factory());
    co_await Wireframe().PresentMainHub(MainHubTab::Club, gym);
}

Task<> AssemblyPopup::OnStoreButtonClicked() {
    CheckClubHas(metagame::FeatureFlag::Store);
    const auto store = co_await CreateStoreViewController(Factory());
    // The tab is chosen before the hub presents the store, so the player doesn't see another tab
    // first.
    store->ShowTab(StoreViewController::Tab::Gauntlet);
    co_await Wireframe().PresentMainHub(MainHubTab::Club, store);
}

Task<> AssemblyPopup::OnTavernButtonClicked() {
    CheckClubHas(metagame::FeatureFlag::Summon);
    const auto summon = co_await CreateSummonViewController(Factory());
    co_await Wireframe().PresentMainHub(MainHubTab::Club, summon);
}

}  // namespace ui
