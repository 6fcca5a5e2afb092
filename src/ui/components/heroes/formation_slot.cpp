/*
 * Draws a place from an occupant and a look, which derived slots supply. The same slot can be
 * filled again and again, because visibility is set both ways on each call.
 */
#include "ui/components/heroes/formation_slot.h"

#include "engine/views/element.h"
#include "foundation/localization/localization_extensions.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/colors.h"

namespace ui {

void FormationSlot::ShowSlot(int slotId, const Occupant* occupant, SlotLook look) {
    slotId_ = slotId;
    // Ids count from 0 and labels from 1, so slot 0 reads "1".
    slotIdLabel->SetText(std::to_string(slotId + 1));
    slotIdLabel->SetVisible(look.ShowSlotId);
    basePad->SetVisible(look.ShowBase);
    basePad->SetColor(occupant ? Colors::Tier::GetColorByTierNumber(occupant->Tier) : Color32());
    shadow->SetVisible(occupant);
    heroImage->SetVisible(occupant);
    heroInfo->SetActive(occupant && look.ShowInfo);
    if (!occupant) return;
    heroImage->SetSprite(occupant->Picture);
    // Null is set explicitly, so a slot that was foggy before loses the effect when refilled.
    heroImage->Image().SetMaterial(look.Fog ? Material::Named("fog") : nullptr);
    factionImage->SetSprite(GetFactionAssetKey(occupant->Faction));
    levelLabel->SetText(foundation::Localize("level_indicator", occupant->Level));
    levelLabel->SetColor(occupant->LevelColor);
}

ELEMENT(FormationSlot, Widget, levelLabel, slotIdLabel, basePad, shadow, glow, heroImage, factionImage, heroInfo)

}  // namespace ui
