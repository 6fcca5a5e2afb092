#pragma once

#include <functional>

#include "ui/components/amounts/progress_bar_view.h"
#include "ui/components/items/item_list.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/quests/common/quest_view_controller_helper.h"

namespace ui {

class QuestMissionPopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> titleText, descriptionText;
    Ref<ProgressBarView> progressBar;
    Ref<ItemList> itemList;
    Ref<Button> goButton, collectButton, closeButton;
};

// One mission of an event, with the one button that fits its state.
class QuestMissionPopupViewController final : public ViewControllerOf<QuestMissionPopupView> {
public:
    struct Heading {
        std::string Title, Description;  // keys or finished texts
        std::int64_t Progress = 0, Milestone = 0;
    };

    QuestMissionPopupViewController(QuestMissionPopupView& view, UIContext& context);

    // Without `showRewardsPopup` the opener shows what was collected.
    void Setup(const std::string& title, const std::string& description,
               const metagame::Quest::GroupMission& groupMission, bool showRewardsPopup);
    void Setup(const Heading& heading, MissionState missionState, const std::vector<metagame::Reward>& rewards,
               bool showRewardsPopup, std::function<metagame::RewardsOutput()> collectRewards);
    // Empty unless the player has collected, and again once the server has refused that.
    const metagame::RewardsOutput& RewardsOutput() const { return rewardsOutput_; }

private:
    void DrawGroup();
    void ShowProgress(std::int64_t progress, std::int64_t milestone, MissionState state);
    void OnGoClicked();
    Task<> OnCollectClicked();
    metagame::RewardsOutput CollectGroup();

    QuestViewControllerHelper& helper_;
    std::string questId_, groupId_;           // empty for what is no group
    metagame::Quest::MissionPtr ownMission_;  // null for what is made of other missions
    std::function<metagame::RewardsOutput()> collectRewards_;
    metagame::RewardsOutput rewardsOutput_;
    bool showRewardsPopup_ = false;
};

}  // namespace ui
