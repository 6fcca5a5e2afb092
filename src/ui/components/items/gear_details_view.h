#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/ui/picture.h"
#include "engine/ui/widget.h"

namespace foundation {
class SmartText;
}
namespace metagame {
class Gear;
struct MetagameGearConfig;
}  // namespace metagame

namespace ui {

using namespace engine;

class AssetSpriteHandler;
class ItemView;
class SmartButton;
class TipRegister;

// A figure of a piece of gear: "12.5", "12" rather than "12.0", and "5491" without its tenths.
std::string ToTenths(float value);

// All about one piece of gear, for a popup's panel. <GearDetailsView id="details"/>
class GearDetailsView final : public Widget {
public:
    Ref<ItemView> itemView;
    Ref<Picture> tierPlate;
    Ref<foundation::SmartText> nameText, tierText, powerText, factionText, descriptionText, factionAttributeDescText;
    std::vector<Ref<foundation::SmartText>> typeTexts, attributeTexts;
    Ref<AssetSpriteHandler> typeImage, factionImage;
    Ref<SmartButton> searchButton;
    Ref<Node> factionContainer, factionAttributeContainer;

    // Hides the search button.
    void Setup(std::shared_ptr<metagame::Gear> gear, TipRegister& tips, const metagame::MetagameGearConfig& gearConfig);
    void SetupSearchButton(std::function<void()> onSearchClicked);

    void OnSearch();

private:
    void ShowAttributes(const metagame::Gear& gear, TipRegister& tips) const;
    void ShowFaction(const metagame::Gear& gear, TipRegister& tips,
                     const metagame::MetagameGearConfig& gearConfig) const;

    std::function<void()> searchClicked_;
};

}  // namespace ui
