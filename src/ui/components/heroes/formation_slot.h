#pragma once

#include <string_view>

#include "engine/ui/label.h"
#include "ui/components/assets/sprite_handlers.h"

namespace ui {

struct SlotLook {
    bool ShowBase = true;
    bool ShowSlotId = false;
    bool ShowInfo = true;
    bool Fog = false;
};

// A place in a line-up: a pad, and whoever stands on it with level and faction.
class FormationSlot : public Widget {
public:
    Ref<Label> levelLabel, slotIdLabel;
    Ref<Picture> basePad, shadow, glow;
    Ref<AssetSpriteHandler> heroImage, factionImage;
    Ref<Node> heroInfo;

    int SlotId() const { return slotId_; }
    void RemoveFog() { heroImage->Image().SetMaterial(nullptr); }

protected:
    struct Occupant {
        std::string Picture;
        std::string_view Faction;
        int Level, Tier;
        Color LevelColor;
    };
    // Null: the place is empty.
    void ShowSlot(int slotId, const Occupant* occupant, SlotLook look);

private:
    int slotId_ = 0;
};

}  // namespace ui
