/*
 * Declares how the bounty screens are created, so that code opening one need not include the
 * controllers' headers.
 */
#pragma once

#include "ui/framework/factory/declare_screen.h"

// Bounties.
namespace ui {

DECLARE_SCREEN_AS(CreateBountiesViewController, BountyBoardViewController)
DECLARE_SCREEN(BountyBoardLevelViewController)
DECLARE_SCREEN_AS(CreateBountyLevelUpPopupView, BountyLevelUpPopupViewController)
DECLARE_SCREEN(BountyDispatchViewController)
DECLARE_SCREEN(BountyDispatchAllViewController)

}  // namespace ui
