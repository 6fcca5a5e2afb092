/*
 * Turns an enemy into the occupant that the base slot draws, and keeps its id so that a click can
 * report it.
 */
#include "ui/components/heroes/enemy_info_slot.h"

#include "engine/views/element.h"
#include "metagame/progression/stages/enemy.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/colors.h"

namespace ui {

void EnemyInfoSlot::Setup(int slotId, const metagame::Enemy* enemy, SlotLook look) {
    // Cleared first, so that a slot refilled with nobody stops reporting its former enemy.
    entityId_.reset();
    if (!enemy) return ShowSlot(slotId, nullptr, look);
    entityId_ = enemy->Id();
    const Occupant occupant{GetUIAssetKey(*enemy), enemy->Faction(), enemy->Level(), static_cast<int>(enemy->Tier()),
                            Colors::NormalLevelColor};
    ShowSlot(slotId, &occupant, look);
}

void EnemyInfoSlot::OnButtonClick() {
    if (entityId_) OnClick.Invoke(*entityId_);
}

ELEMENT(EnemyInfoSlot, FormationSlot, OnButtonClick)

}  // namespace ui
