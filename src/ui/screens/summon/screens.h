/*
 * Declares the creators of the summon screens, so that callers can open one without including its
 * controller.
 */
#pragma once

#include "ui/framework/factory/declare_screen.h"

namespace metagame {
struct PlayerEvent;
}  // namespace metagame

// Summons and what grows heroes for money.
namespace ui {

DECLARE_SCREEN(SummonCelebrationOneHeroViewController)
DECLARE_SCREEN(SummonCelebrationTenHeroesViewController)
class HeroGrowthBundlesViewController;
// Written out instead of using the macro because it also takes the player event, for which the
// forward declaration above is enough.
ScreenTask<HeroGrowthBundlesViewController> CreateHeroGrowthBundlesViewController(
    ViewControllerFactory& factory, const metagame::PlayerEvent& playerEvent, CancellationToken token = {});
DECLARE_SCREEN(SummonViewController)
DECLARE_SCREEN(StargazingOddsPopupViewController)
DECLARE_SCREEN(SummonLockedPopupViewController)
DECLARE_SCREEN(StargazingViewController)

}  // namespace ui
