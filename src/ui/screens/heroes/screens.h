/*
 * Declares the hero screens, so that callers such as the hub's assembly can make them through
 * functions like CreateHeroesListViewController without including their controllers.
 */
#pragma once

#include "ui/framework/factory/declare_screen.h"

// Heroes and their album.
namespace ui {

DECLARE_SCREEN(HeroDetailsViewController)
DECLARE_SCREEN(PortraitDetailsViewController)
DECLARE_SCREEN(HeroIntroViewController)
DECLARE_SCREEN(HeroScreenshotViewController)
DECLARE_SCREEN(LevelUpPopupViewController)
DECLARE_SCREEN(HeroLevelUpConfirmPopupViewController)
DECLARE_SCREEN(HeroLevelUpStatsPopupViewController)
DECLARE_SCREEN(HeroStoryViewController)
DECLARE_SCREEN(HeroStatsPopupViewController)
DECLARE_SCREEN(HeroesMenuViewController)
DECLARE_SCREEN(HeroesListViewController)
DECLARE_SCREEN(HeroesPortraitsViewController)

}  // namespace ui
