/*
 * Opens the level-up popup as if the club had just left level 1, reaching its Setup through the
 * interface ILevelUpPopup.
 */
#include "metagame/framework/player/metagame_player_cache.h"
#include "tour/playtest/opener.h"
#include "ui/screens/hub/hub_roles.h"

namespace tour {

namespace {

const Opener clubLevelUp("ClubLevelUp", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const ui::ScreenPtr<> popup = co_await factory.CreateLevelUpPopupViewController();
    popup.As<ui::ILevelUpPopup>()->Setup({.HasLeveledUp = true, .PreviousLevel = 1});
    co_return popup;
});

}  // namespace

}  // namespace tour
