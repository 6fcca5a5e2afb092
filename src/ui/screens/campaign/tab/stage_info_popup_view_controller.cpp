/*
 * Fills a popup with one stage's name, rewards and enemies, and leads on to the match setup. Setup
 * stores the stage first, because both ShowEnemies and the later press of the play button read it
 * from stage_. The enemies come as a list by slot, in which null means an empty place.
 */
#include "ui/screens/campaign/tab/stage_info_popup_view_controller.h"

#include "engine/motion/figure.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "metagame/progression/stages/enemy.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/heroes/enemy_info_slot.h"
#include "ui/components/items/item_list.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/screens.h"
#include "ui/screens/campaign/setup/match_setup_view_controller.h"

namespace ui {

ELEMENT(StageInfoPopupView, CanvasView, stageText, chapterText, chapterImage, trophyImage, stadiumImage, trophyPanel,
        bossFigure, enemyInfoSlots, bossPanelObjects, rewards, playButton, bossSize, normalSize)
SCREEN(StageInfoPopupViewController, "StageInfoPopupView")

StageInfoPopupViewController::StageInfoPopupViewController(StageInfoPopupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    OnClick(view.playButton, &StageInfoPopupViewController::BeginButtonClicked);
}

void StageInfoPopupViewController::Setup(const metagame::MetagameStagesConfig::StageConfig& stage) {
    stage_ = stage;
    const auto chapter =
        Provider().ConfigCache().StagesConfig().GetStageConfigsForChapter(battle::MatchType::Campaign, stage.Chapter);
    // Stages count from 1, so in a chapter of 10 the stage numbered 10 is the final one. This
    // holds as long as a chapter's numbers have no gaps.
    const bool isFinal = stage.Stage == std::ssize(chapter);
    // The stadium and the trophy exclude each other: the final stage shows the trophy.
    view_->stadiumImage->SetActive(!isFinal);
    view_->trophyPanel->SetActive(isFinal);
    view_->trophyImage->SetSprite(GetChapterAssetKey(stage.Chapter));
    view_->stageText->SetKey(isFinal ? "campaign_stage_final_label" : "campaign_stage_n", stage.StageCode());
    view_->chapterText->SetText(stage.ChapterName());
    view_->chapterImage->SetSprite(GetChapterBackgroundAssetKey(stage.Chapter));
    view_->rewards->ShowPrizes(stage.Rewards, Context(),
                               Provider().PlayerCache().IsStageWon(battle::MatchType::Campaign, stage.Id));
    ShowEnemies();
}

void StageInfoPopupViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    if (step != OnboardingStep::ThirdMatch) return;
    guide.Run({{.Lock = 0.25f, .At = view_->playButton, .Hand = Hand::Tap, .Report = "Hand"}});
}

void StageInfoPopupViewController::ShowEnemies() {
    const auto enemies = Provider().HeroClient().GetTopEnemiesPerSlot(stage_, view_->enemyInfoSlots.size());
    for (std::size_t i = 0; i < enemies.size(); ++i) {
        EnemyInfoSlot& slot = *view_->enemyInfoSlots[i];
        // The slot's parent is switched rather than the slot, so whatever else lies in that place
        // goes with it.
        Node& place = *slot.Owner().Parent();
        place.SetActive(enemies[i] != nullptr);
        if (!enemies[i]) continue;
        RectTransform::Of(place).SetSize(enemies[i]->IsBoss() ? view_->bossSize : view_->normalSize);
        slot.Setup(static_cast<int>(i), enemies[i].get(), {.ShowSlotId = true});
        view_->bossPanelObjects[i]->SetActive(enemies[i]->IsBoss());
        // There is one figure for all slots, so with several bosses the one in the last slot is
        // shown.
        if (enemies[i]->IsBoss()) view_->bossFigure->SetKey(FindFigure(GetUIAssetKey(*enemies[i])));
    }
}

Task<> StageInfoPopupViewController::BeginButtonClicked() {
    // Held until the coroutine ends, so it covers the loading of the next screen as well.
    const auto busy = BeBusy();
    const auto screen = co_await CreateMatchSetupViewController(Factory());
    // The stage is handed over before Close; after that the coroutine works with its local screen
    // and no longer with stage_.
    screen->Setup(battle::MatchType::Campaign, stage_);
    Close();
    co_await PresentStackFullScreen(screen);
}

}  // namespace ui
