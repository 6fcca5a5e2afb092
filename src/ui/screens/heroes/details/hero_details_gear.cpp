/*
 * Changes a hero's gear from the details screen, all at once or slot by slot. Each way measures
 * the hero's strength first, then makes the change, and has the view play the difference only if
 * something did change.
 */
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/gear/metagame_gear_client.h"
#include "ui/framework/screen.h"
#include "ui/screens/gear/equip/equip_gear_popup_view_controller.h"
#include "ui/screens/gear/equip/equipped_gear_popup_view_controller.h"
#include "ui/screens/gear/screens.h"
#include "ui/screens/heroes/details/hero_details_view_controller.h"

namespace ui {

void HeroDetailsViewController::EquipAllGears() {
    const bool isBare = Provider().GearCache().GetHeroGears(hero_->Id()).empty();
    // A hero who wears nothing and has nothing to put on is told so without a request.
    if (isBare && Provider().GearCache().GetUnequippedGearsForHero(*hero_).empty())
        return Tips().ShowAlertMessageTip("no_gear_to_equip");

    const HeroStrength before(*hero_);
    // An empty result means that nothing was put on. The tip about the best gear is then kept for
    // a hero who wears some, as it would be untrue for a bare one.
    const metagame::GearList equipped = Provider().GearClient().EquipAllGears(hero_->Id());
    if (!equipped.empty())
        view_->PlayEquipGear(before, equipped);
    else if (!isBare)
        Tips().ShowAlertMessageTip("already_using_best_gears");
}

void HeroDetailsViewController::RemoveAllGears() {
    const HeroStrength before(*hero_);
    if (Provider().GearClient().RemoveAllGears(hero_->Id())) view_->PlayRemoveGear(before);
}

Task<> HeroDetailsViewController::OnGearClicked(std::string slot) {
    const metagame::GearPtr worn = hero_->Gears().GetGear(slot);
    // Only an empty slot is refused to a trial hero; gear already worn can still be opened.
    if (!worn && hero_->IsTrial()) co_return Tips().ShowAlertMessageTip("cant_equip_gear_on_trial_hero");

    // Must be measured before the popup opens, because the gear changes while it is up.
    const HeroStrength before(*hero_);
    ScreenPtr<> popup;
    if (worn) {
        const auto details = co_await CreateEquippedGearPopupViewController(Factory(), DismissCancellationToken());
        details->Setup(worn->Id());
        popup = details;
    } else {
        const auto choice = co_await CreateEquipGearPopupViewController(Factory(), DismissCancellationToken());
        choice->Setup(hero_->Id(), slot);
        popup = choice;
    }
    const bool hasChanged = co_await Ask(popup);
    if (!hasChanged) co_return;
    // The slot is read afresh: gear in it means it was put on or swapped, an empty slot means it
    // was taken off.
    if (const metagame::GearPtr now = hero_->Gears().GetGear(slot))
        view_->PlayEquipGear(before, {now});
    else
        view_->PlayRemoveGear(before);
}

}  // namespace ui
