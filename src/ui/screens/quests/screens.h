/*
 * Declares the controllers of the quest screens through one macro, without including their own
 * headers.
 */
#pragma once

#include "ui/framework/factory/declare_screen.h"

// Quests.
namespace ui {

DECLARE_SCREEN(QuestViewController)
DECLARE_SCREEN(ExplorationQuestViewController)
DECLARE_SCREEN(QuestMissionPopupViewController)
DECLARE_SCREEN(QuestAssemblyOfHeroesPopupViewController)

}  // namespace ui
