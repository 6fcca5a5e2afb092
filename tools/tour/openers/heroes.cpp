#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "tour/playtest/opener.h"
#include "ui/screens/gear/select_hero/select_hero_popup_view_controller.h"
#include "ui/screens/hub/hub_roles.h"

namespace tour {

namespace {

const Opener selectHero("SelectHero", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const auto popup = co_await factory.CreateSelectHeroPopupViewController();
    popup->Setup(factory.UIContext().Provider().HeroCache().GetAllHeroes(), nullptr);
    co_return popup;
});

const Opener clubLevelUp("ClubLevelUp", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const ui::ScreenPtr<> popup = co_await factory.CreateLevelUpPopupViewController();
    popup.As<ui::ILevelUpPopup>()->Setup({.HasLeveledUp = true, .PreviousLevel = 1});
    co_return popup;
});

}  // namespace

}  // namespace tour
