#pragma once

#include <string>
#include <string_view>

#include "metagame/economy/rewards/rewards_output.h"
#include "ui/framework/reply.h"
#include "ui/framework/root/main_hub_tab.h"
#include "ui/framework/view_controller_component.h"
#include "ui/screens/quests/common/quest_rules.h"

namespace ui {

class QuestPrizeItem;

// What every screen with missions does alike: collecting, and the way to where a mission is done.
class QuestViewControllerHelper final : public ViewControllerComponent {
public:
    // Both are done when new heroes have been introduced and the rewards are on their way; the server answers later.
    // The first gives the missions that were collected.
    Task<MissionList> CollectMissionItem(metagame::Quest::MissionPtr mission, bool collectAllMissions,
                                         metagame::FailureCallback failure = {});
    Task<> CollectProgressQuestPrize(std::string questId, int prizeIndex, metagame::FailureCallback failure = {});
    Task<> TryShowNewHeroesIntro(CancellationToken token = {});

    // What a prize holds that can't be collected now.
    void ShowPrizeTip(const metagame::Quest& quest, int prizeIndex, const QuestPrizeItem& item);

    // mission_navigation.cpp. Nothing happens for a step that has no place.
    void OnMissionItemGoPressed(const metagame::Quest::Mission& mission) { GoToStep(mission.StepId).Forget(); }
    Task<> GoToStep(std::string stepId);

private:
    struct Road;
    static const Road* FindRoad(std::string_view stepId);

    // Each goes by way of that tab of the hub.
    template <auto Create>
    Task<> Open(MainHubTab tab);
    template <auto Tab>
    Task<> OpenStore(MainHubTab tab);
    template <const std::string_view& QuestId>
    Task<> OpenQuests(MainHubTab tab);
    Task<> OpenGuildHunt(MainHubTab tab);
    Task<> OpenArena(MainHubTab tab);
    Task<> OpenWorldTower(MainHubTab tab);
    Task<> OpenSideBar(MainHubTab tab);
    Task<> LinkFacebook(MainHubTab tab);

    Locker going_;
};

}  // namespace ui
