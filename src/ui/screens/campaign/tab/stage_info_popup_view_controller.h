/*
 * Declares the popup for a single stage and its controller, which also takes part in the
 * onboarding. The view holds the parts and two sizes for an enemy's place, and the controller
 * decides what they show.
 */
#pragma once

#include <vector>

#include "foundation/ui/smart_text.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/onboarding/guide.h"

namespace engine {
class Figure;
}

namespace ui {

class AssetSpriteHandler;
class EnemyInfoSlot;
class ItemList;
class SmartButton;

class StageInfoPopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> stageText, chapterText;
    Ref<AssetSpriteHandler> chapterImage, trophyImage;
    Ref<Node> stadiumImage, trophyPanel;
    Ref<Figure> bossFigure;
    // One of each for every portal.
    std::vector<Ref<EnemyInfoSlot>> enemyInfoSlots;
    // Read with the same index as enemyInfoSlots, so it must be at least as long.
    std::vector<Ref<Node>> bossPanelObjects;
    Ref<ItemList> rewards;
    Ref<SmartButton> playButton;
    Vec2 bossSize, normalSize;
};

// Who waits at a boss stage and what it pays, before the player forms a team.
class StageInfoPopupViewController final : public ViewControllerOf<StageInfoPopupView>,
                                           public IOnboardingViewController {
public:
    StageInfoPopupViewController(StageInfoPopupView& view, UIContext& context);

    void Setup(const metagame::MetagameStagesConfig::StageConfig& stage);
    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

private:
    void ShowEnemies();
    Task<> BeginButtonClicked();

    // A copy, so the play button can still use it when the config given to Setup is gone.
    metagame::MetagameStagesConfig::StageConfig stage_;
};

}  // namespace ui
