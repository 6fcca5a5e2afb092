/*
 * Draws a gear slot as empty, open for a piece or filled, and plays the effect of putting a piece
 * on. state_ is what the slot really holds, while ShowLook changes only what is seen. That lets
 * the animation pretend for a moment that the slot is open and then return to state_.
 */
#include "ui/screens/gear/slots/gear_slot_button.h"

#include "engine/motion/node_tweens.h"
#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"
#include "metagame/economy/items/items.h"
#include "ui/screens/heroes/common/hero_facts.h"

namespace ui {

ELEMENT(GearSlotButton, BasicButton, itemView, plusImage, emptyImage, equipEffectImage1, equipEffectImage2, badge)

void GearSlotButton::SetStateToGear(const metagame::GearPtr& gear, bool shouldAddNotificationBadge) {
    SetState(State::Gear);
    itemView->Setup(gear, {}, {}, GetGearTileFlags(gear->HasFactionBonus()));
    // This has to follow SetState, which resets the badge to None.
    if (shouldAddNotificationBadge)
        badge->SetNotificationBadgeType(metagame::BadgeType::CanEnhanceGearOnSlot, gear->Id());
}

void GearSlotButton::SetState(State state) {
    state_ = state;
    badge->SetNotificationBadgeType(metagame::BadgeType::None);
    ShowLook(state);
}

void GearSlotButton::ShowLook(State state) {
    itemView->SetVisible(state == State::Gear);
    plusImage->SetActive(state == State::Add);
    // Add shows the empty image together with the plus; Empty shows it alone.
    emptyImage->SetActive(state != State::Gear);
}

// A flash drops onto the empty slot, and the piece is there when it lands.
void GearSlotButton::PlayEquipAnimation() {
    equipAnimation_ = {};
    Node &flash = equipEffectImage1->Owner(), &ring = equipEffectImage2->Owner();
    ShowLook(State::Add);
    equipEffectImage1->SetAlpha(0.5f);
    equipEffectImage2->SetAlpha(0);
    flash.SetScale({2, 2, 2});
    ring.SetScale({1, 1, 1});
    // The appended steps take 0.2 + 0.05 + 0.1 + 0.15 = 0.5 s, and the ring's fade, put in at 0.4,
    // ends at 0.55. At a speed of 1.25 that is 0.44 s in all.
    equipAnimation_ = Sequence(*this)
                          .Append(ScaleTo(flash, 1, 0.2f))
                          .Call([this] {
                              equipEffectImage2->SetAlpha(1);
                              ShowLook(state_);
                          })
                          .Append(ScaleTo(flash, 1.15f, 0.05f))
                          .Insert(0.2f, ScaleTo(ring, 1.1f, 0.05f))
                          .Append(ScaleTo(flash, 1.5f, 0.1f))
                          .Append(FadeTo(*equipEffectImage1, 0, 0.15f))
                          .Insert(0.4f, FadeTo(*equipEffectImage2, 0, 0.15f))
                          .Speed(1.25f);
}

void GearSlotButton::StopEquipAnimation() {
    equipAnimation_ = {};
    equipEffectImage1->SetAlpha(0);
    equipEffectImage2->SetAlpha(0);
    // A stop before the flash has landed would otherwise leave the look of an open slot.
    ShowLook(state_);
}

void ShowGearName(foundation::SmartText& label, const metagame::Gear& gear) {
    label.SetKey(metagame::GetNameLocalizationKey(gear));
    label.SetColor(GetTierTextColor(gear.Tier()));
}

}  // namespace ui
