/*
 * Fills the popup for one forest stage from the stage config and the shooter and player caches.
 * The begin button gives the answer true. The forest map calls Setup before it asks, and starts
 * the battle on that answer.
 */
#include "ui/screens/competition/forest/forest_run_stage_popup.h"

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/framework/player/metagame_player_client.h"
#include "metagame/progression/shooter/metagame_shooter_cache.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(ForestRunStagePopupView, CanvasView, stageNumberText, starImages, heroesForStar, rewardsList, beginButton)
SCREEN(ForestRunStagePopupViewController, "ForestRunStagePopupView")

ForestRunStagePopupViewController::ForestRunStagePopupViewController(ForestRunStagePopupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    OnClick(view.beginButton, [this] { Answer(true); });
}

void ForestRunStagePopupViewController::Setup(std::int32_t stageId) {
    const auto* stage = Provider().ConfigCache().StagesConfig().GetStageConfig(battle::MatchType::Shooter, stageId);
    // An id without a config closes the popup before any of its parts is filled.
    if (!stage) return Close();
    view_->stageNumberText->SetKey("stage_n", stage->Stage);
    std::int32_t stars = Provider().ShooterCache().GetShooterStage(stageId).Stars;
    for (const auto& star : view_->starImages) star->SetActive(stars-- > 0);
    // The view needs a label for every count, as at() throws past the last one.
    for (std::size_t i = 0; const std::int32_t heroes : stage->GetHeroesCountToStars())
        view_->heroesForStar.at(i++)->SetText(std::to_string(heroes));
    view_->rewardsList->ShowPrizes(stage->Rewards, Context(),
                                   Provider().PlayerCache().IsStageWon(battle::MatchType::Shooter, stageId));
}

void ForestRunStagePopupViewController::PresentImplementation() {
    // Showing the popup completes the step in which the map's guide points at the first stage.
    Provider().PlayerClient().CompleteOnboardingStep(metagame::Onboarding::Step::ForestRunUnlocked);
}

}  // namespace ui
