#pragma once

#include "metagame/progression/events/player_event.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"
#include "ui/components/time/countdown.h"
#include "ui/components/wallet/simple_wallet_view.h"
#include "ui/screens/hub/hub_roles.h"
#include "ui/screens/popups/flights/reward_animation_player.h"
#include "ui/screens/quests/exploration/exploration_items.h"
#include "ui/screens/quests/exploration/quest_mission_popup_view_controller.h"

namespace ui {

class ExplorationQuestView final : public CanvasView {
public:
    Ref<Countdown> refreshText;
    Ref<Button> infoButton;
    Ref<SimpleWalletView> wallet;
    Ref<AssetHeroDetailsUIHandler> heroImage;
    Ref<foundation::SmartText> heroName;
    Ref<RewardAnimationPlayer> particles;
    Ref<ExplorationQuestProgressPrizeItem> finalPrizeItem;
    // In the order of the quest's group missions: first the banners, then the treasures.
    std::vector<Ref<ExplorationQuestBannerItem>> bannerItems;
    std::vector<Ref<ExplorationQuestProgressPrizeItem>> prizeItems;
    std::vector<Ref<Node>> fogs;  // one behind each banner
};

// An event's map: a mission under each banner, a treasure for each full row and column, and a hero for all of it.
class ExplorationQuestViewController final : public ViewControllerOf<ExplorationQuestView>, public IPlayerEventScreen {
public:
    ExplorationQuestViewController(ExplorationQuestView& view, UIContext& context);
    void Setup(const std::string& playerEventId) override { playerEvent_.Id = playerEventId; }

private:
    using GroupMission = metagame::Quest::GroupMission;
    using Heading = QuestMissionPopupViewController::Heading;

    void PresentImplementation() override;
    void Finish();

    // Null beyond the quest's last.
    const GroupMission* GroupAt(std::size_t position) const;
    const GroupMission* TreasureAt(std::size_t index) const { return GroupAt(view_->bannerItems.size() + index); }
    Heading FinalHeading() const;
    MissionState FinalState() const;
    std::string FinalSeenKey() const;
    void MarkFinalRewardSeen(bool isSeen);

    void UpdateView();
    void ShowHero();
    void SetQuestBannerItem(std::size_t index);
    void SetQuestPrizeItem(std::size_t index);
    void SetFinalQuestPrizeItem();

    Task<> OpenBanner(std::size_t index);
    void SendParticlesToTreasures(std::size_t bannerIndex);
    Task<> OpenTreasure(std::size_t index);
    Task<> OpenFinalReward();

    QuestViewControllerHelper& helper_;
    metagame::PlayerEvent playerEvent_;
    metagame::QuestPtr selectedQuest_;
};

}  // namespace ui
