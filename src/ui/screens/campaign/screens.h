#pragma once

#include "ui/framework/factory/declare_screen.h"

// The campaign, towers and match set-up.
namespace ui {

DECLARE_SCREEN(TimerRewardsPopupViewController)
DECLARE_SCREEN(FastRewardsPopupViewController)
DECLARE_SCREEN(MatchSetupViewController)
DECLARE_SCREEN(PvpMatchSetupViewController)
DECLARE_SCREEN(DeckFormationViewController)
DECLARE_SCREEN(WorldMapViewController)
DECLARE_SCREEN(ChapterInfoPopupViewController)
DECLARE_SCREEN(StageInfoPopupViewController)
DECLARE_SCREEN(MatchPopupViewController)
DECLARE_SCREEN(ChallengesViewController)
DECLARE_SCREEN(NewChapterViewController)
DECLARE_SCREEN(FactionBonusInfoPopupViewController)
DECLARE_SCREEN(SelectTowerModeViewController)
DECLARE_SCREEN(CampaignMenuViewController)

// Also below another screen. What turns up unasked waits until the player is done with it.
bool IsFormingTeam(const VCPresenter& presenter);

}  // namespace ui
