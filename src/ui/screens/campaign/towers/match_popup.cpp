/*
 * Fills the popup that shows what one tower floor pays. The caller hands over the stage and the
 * finished header; the cards come from the stage itself or from the faction tower cache, together
 * with whether the player has won the floor, as it stands when Setup is called.
 */
#include "ui/screens/campaign/towers/match_popup.h"

#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/towers/metagame_faction_tower_cache.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(MatchPopupView, CanvasView, headerLabel, rewards)
SCREEN(MatchPopupViewController, "MatchPopupView")

void MatchPopupViewController::Setup(battle::MatchType matchType,
                                     const metagame::MetagameStagesConfig::StageConfig& stage,
                                     const std::string& header) {
    view_->headerLabel->SetText(header);
    // The factions share their floors; the cache puts in the tower's own cards.
    view_->rewards->ShowPrizes(battle::IsFactionTower(matchType)
                                   ? Provider().FactionTowerCache().GetMatchRewards(stage.Id, matchType)
                                   : stage.Rewards,
                               Context(), Provider().PlayerCache().IsStageWon(matchType, stage.Id));
}

}  // namespace ui
