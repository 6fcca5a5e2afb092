/*
 * Describes the popup for a trial hero: a view that holds the widgets and a controller that fills
 * them from one player event. The controller is also an ITrialHeroPopup, so it can be set up with
 * nothing but an event id.
 */
#pragma once

#include "metagame/heroes/hero/hero.h"
#include "metagame/progression/events/player_event.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"
#include "ui/components/items/item_view.h"
#include "ui/components/time/countdown.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/campaign/campaign_roles.h"
#include "ui/screens/heroes/common/hero_notices.h"

namespace ui {

class TrialHeroPopupView final : public CanvasView {
public:
    // Runs to the end of the event, not to the end of the hero's loan.
    Ref<Countdown> endsIn;
    Ref<SmartButton> infoButton, collectButton;
    Ref<AssetHeroDetailsUIHandler> hero3d;
    Ref<AssetSpriteHandler> background, classImage, role1Image, factionImage;
    Ref<foundation::SmartText> roleText, heroNameText;
    Ref<ItemView> itemView;
    Ref<Node> collectButtonGlow;
};

// The hero that an event lends the club for some days.
class TrialHeroPopupViewController final : public ViewControllerOf<TrialHeroPopupView>, public ITrialHeroPopup {
public:
    TrialHeroPopupViewController(TrialHeroPopupView& view, UIContext& context);

    // Call it before presenting, since PresentImplementation uses the event's key, which is loaded
    // here.
    void Setup(const std::string& eventId) override;

private:
    void PresentImplementation() override;
    void DismissImplementation() override;
    // Closes the popup when the event is missing, over or without a hero to show.
    void UpdateView();
    // As the player would get it.
    metagame::HeroPtr MakeHero(const metagame::Reward& reward) const;
    Task<> Collect();

    HeroNotices& notices_;
    // Own copy of the event; until UpdateView finds it in the cache, only its Id is set.
    metagame::PlayerEvent event_;
};

}  // namespace ui
