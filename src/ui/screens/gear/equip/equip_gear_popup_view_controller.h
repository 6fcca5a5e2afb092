#pragma once

#include "engine/ui/picture.h"
#include "foundation/ui/smart_text.h"
#include "metagame/heroes/gear/gear.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/items/item_view.h"
#include "ui/components/lists/list_row.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/framework/view_controller.h"

namespace ui {

// A piece with its name and power; in the list, with a button to put it on.
class EquipGearItem final : public Widget, public ListRow {
public:
    Ref<ItemView> itemButton, heroButton;
    Ref<foundation::SmartText> nameText, powerText;
    Ref<Button> equipButton, changeButton;

    void SetGear(const metagame::GearPtr& gear, const metagame::Hero& hero, std::int32_t percentFactionBonus);
};

class EquipGearPopupView final : public CanvasView {
public:
    Ref<EquipGearItem> equippedGear;
    Ref<Node> notWearingGearContainer;
    Ref<Picture> emptySlot;
    Ref<ScrollerGrid> scroller;
};

// All that fits one slot of a hero: first what others wear, then what is free, each the strongest first.
class EquipGearPopupViewController final : public ViewControllerOf<EquipGearPopupView> {
public:
    EquipGearPopupViewController(EquipGearPopupView& view, UIContext& context);

    // It answers yes when a piece was put on.
    void Setup(std::string heroId, std::string slot);

private:
    void Draw();
    metagame::GearList ListCandidates() const;

    std::string heroId_, slot_;
    metagame::HeroPtr hero_;
    metagame::GearList gears_;
};

}  // namespace ui
