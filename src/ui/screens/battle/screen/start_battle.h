#pragma once

#include "ui/framework/factory/gameplay_setup.h"
#include "ui/framework/forward.h"

namespace ui {

class Controller;

// Draws the curtain, loads the battle behind it, and shows it. False when it could not be loaded: the menus are back
// then, and the player has been told. The caller has told the server of the match before.
Task<bool> StartBattle(UIContext& context, GameplaySetup setup, CancellationToken token = {});
// The same, given up when that screen is dismissed.
Task<bool> StartBattle(Controller& from, GameplaySetup setup);

// The menus' clock and sound; missions are no longer noted for the results. A battle does this when it is dismissed.
void ReturnToMenus(UIContext& context);

}  // namespace ui
