#pragma once

#include "metagame/framework/config/metagame_feature_flag_config.h"
#include "ui/components/time/countdown.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/quests/rows/mission_items.h"

namespace ui {

class QuestAssemblyOfHeroesPopupView final : public CanvasView {
public:
    Ref<Countdown> timerText;
    Ref<foundation::SmartText> stageText, missionText;
    std::vector<Ref<QuestMissionItem>> missionItems;
    Ref<Button> infoButton, ascensionButton, storeButton, tavernButton;
};

// The quest for elite heroes, stage by stage, with shortcuts to the three places that have them.
class QuestAssemblyOfHeroesPopupViewController final : public ViewControllerOf<QuestAssemblyOfHeroesPopupView> {
public:
    QuestAssemblyOfHeroesPopupViewController(QuestAssemblyOfHeroesPopupView& view, UIContext& context);

private:
    void PresentImplementation() override;
    void FocusIn() override { UpdateView(); }

    void UpdateView();
    void SetMissionItem(const metagame::Quest::Mission& mission, QuestMissionItem& row);
    void Collect(const std::string& missionId);

    Task<> OnAscensionButtonClicked();
    Task<> OnStoreButtonClicked();
    Task<> OnTavernButtonClicked();
    // Tells the player and ends the caller cancelled while the feature is locked.
    void CheckClubHas(metagame::FeatureFlag feature);
};

}  // namespace ui
