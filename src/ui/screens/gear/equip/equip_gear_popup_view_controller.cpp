/*
 * Lets a hero change the gear in one slot. Setup only stores the hero and the slot; Draw then
 * looks up the hero, lists the candidates, and fills the worn piece and the rows below it. A press
 * on a row sends the hero's id and the piece's id to the gear client. Draw reads everything from
 * the caches again, so it can be repeated whenever they change.
 */
#include "ui/screens/gear/equip/equip_gear_popup_view_controller.h"

#include <algorithm>

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/gear/metagame_gear_client.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "ui/framework/keep_drawn.h"
#include "ui/framework/screen.h"
#include "ui/screens/gear/slots/gear_slot_button.h"

namespace ui {

ELEMENT(EquipGearItem, Widget, itemButton, heroButton, nameText, powerText, equipButton, changeButton)
ELEMENT(EquipGearPopupView, CanvasView, equippedGear, notWearingGearContainer, emptySlot, scroller)
SCREEN(EquipGearPopupViewController, "EquipGearPopupView")

void EquipGearItem::SetGear(const metagame::GearPtr& gear, const metagame::Hero& hero,
                            std::int32_t percentFactionBonus) {
    IsAbout(gear->Id());
    ShowGearName(*nameText, *gear);
    powerText->SetText(foundation::ToMiddleNumber(gear->PowerForHero(hero.Faction(), percentFactionBonus)));
    itemButton->Setup(gear, {}, {}, GetGearTileFlags(gear->Faction() == hero.Faction()));

    // There are three cases: a free piece offers equip, a piece on another hero offers change and
    // shows that hero, and a piece on this hero offers neither.
    const bool isOnOther = gear->IsEquipped() && gear->HeroId() != hero.Id();
    equipButton->SetVisible(!gear->IsEquipped());
    changeButton->SetVisible(isOnOther);
    heroButton->SetVisible(isOnOther);
    if (isOnOther) {
        heroButton->Setup(gear->Hero(), {}, {},
                          ItemViewConfig::ShowLevel | ItemViewConfig::UseResonatedLevel | ItemViewConfig::HideNewIcon);
    }
}

EquipGearPopupViewController::EquipGearPopupViewController(EquipGearPopupView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    // Draw is handed over as a callback and needs the ids from Setup, so Setup has to be called
    // before the first drawing.
    KeepDrawn(*this, [this] { Draw(); });
}

void EquipGearPopupViewController::Setup(std::string heroId, std::string slot) {
    heroId_ = std::move(heroId);
    slot_ = std::move(slot);
}

void EquipGearPopupViewController::Draw() {
    hero_ = Provider().HeroCache().GetHero(heroId_);
    // The hero may have gone since the last drawing. Everything below dereferences hero_,
    // ListCandidates included, so this check must stay in front.
    if (!hero_) return Close();
    gears_ = ListCandidates();

    const std::int32_t bonus = Provider().ConfigCache().GearConfig().PercentFactionBonus;
    const metagame::GearPtr worn = Provider().GearCache().GetHeroGearForSlot(heroId_, slot_);
    view_->equippedGear->SetVisible(worn != nullptr);
    // The note that nothing is worn appears only if there is something to put on instead.
    view_->notWearingGearContainer->SetActive(!worn && !gears_.empty());
    view_->emptySlot->SetSpriteKey("slot_" + slot_);
    if (worn) view_->equippedGear->SetGear(worn, *hero_, bonus);

    // Rows are filled from gears_ by index, so the list must be complete before the scroller is
    // set up with its size.
    view_->scroller->Setup<EquipGearItem>(gears_.size(), [this, bonus](EquipGearItem& row, int index) {
        const metagame::GearPtr& gear = gears_.at(static_cast<std::size_t>(index));
        row.SetGear(gear, *hero_, bonus);
        // The id is copied into the handler because a later Draw replaces gears_, and the same
        // index could then mean another piece. Presses are ignored while the popup is not in
        // focus.
        const auto equip = Guard([this, id = gear->Id()] {
            if (IsFocused()) Answer(Provider().GearClient().EquipGear(hero_->Id(), id));
        });
        // At most one of the two buttons is visible, and both do the same: the client gets the
        // same call whether the piece is free or on another hero.
        row.WhenClicked(*row.equipButton, equip);
        row.WhenClicked(*row.changeButton, equip);
    });
}

// Joins the free pieces for this hero type and slot with those worn by other heroes of the same
// type. Trial pieces are left out of the worn ones, and so is what this hero wears, since Draw
// shows that separately.
metagame::GearList EquipGearPopupViewController::ListCandidates() const {
    const auto& cache = Provider().GearCache();
    metagame::GearList gears = cache.GetUnequippedGearsForHeroTypeAndSlot(hero_->HeroType(), slot_);
    std::ranges::copy_if(cache.GetGears(), std::back_inserter(gears), [&](const metagame::GearPtr& gear) {
        return gear->IsEquipped() && !gear->IsTrial() && gear->HeroId() != hero_->Id() &&
               gear->HeroType() == hero_->HeroType() && gear->Slot() == slot_;
    });
    const std::int32_t bonus = Provider().ConfigCache().GearConfig().PercentFactionBonus;
    // Sorts in descending order, and true counts as more than false: pieces worn by others come
    // first, then the free ones, each group from the strongest down. A worn piece of power 100
    // thus stands above a free one of 300. Power is reckoned for this hero's faction, and equal
    // pieces keep their order.
    std::ranges::stable_sort(gears, std::greater(), [&](const metagame::GearPtr& gear) {
        return std::pair(gear->IsEquipped(), gear->PowerForHero(hero_->Faction(), bonus));
    });
    return gears;
}

}  // namespace ui
