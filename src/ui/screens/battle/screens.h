/*
 * Declares the functions that create the battle screens and the results screens, with forward
 * declarations in place of the full classes. The gameplay screen is written out by hand, as its
 * creator also takes a GameplaySetup.
 */
#pragma once

#include "ui/framework/factory/declare_screen.h"

// Battles and their results.
namespace ui {

struct GameplaySetup;
class GameplayViewController;
ScreenTask<GameplayViewController> CreateGameplayViewController(ViewControllerFactory& factory, GameplaySetup setup,
                                                                CancellationToken token = {});
DECLARE_SCREEN(GameplaySandboxViewController)
DECLARE_SCREEN(StandaloneSimulationViewController)
DECLARE_SCREEN(GameplayResultsViewController)
DECLARE_SCREEN(ForestRunGameplayResultsViewController)
DECLARE_SCREEN_AS(CreatePvPLegendsGameplayResultsViewController, GameplayResultsViewController)

}  // namespace ui
