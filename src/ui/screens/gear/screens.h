/*
 * Declares five gear screens in one place, with one DECLARE_SCREEN line for each view controller.
 */
#pragma once

#include "ui/framework/factory/declare_screen.h"

// Gear.
namespace ui {

DECLARE_SCREEN(SelectHeroPopupViewController)
DECLARE_SCREEN(EquipGearPopupViewController)
DECLARE_SCREEN(EquippedGearPopupViewController)
DECLARE_SCREEN(GearEnhancementViewController)
DECLARE_SCREEN(TrialHeroPopupViewController)

}  // namespace ui
