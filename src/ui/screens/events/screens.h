/*
 * Declares the event screens, so that other screens can create them without including their
 * controllers.
 */
#pragma once

#include "ui/framework/factory/declare_screen.h"

// Events.
namespace ui {

DECLARE_SCREEN(EventMysticStarViewController)
DECLARE_SCREEN(DoubleRewardsPopupViewController)
DECLARE_SCREEN(EventsViewController)
DECLARE_SCREEN(EventKingsRoadViewController)

}  // namespace ui
