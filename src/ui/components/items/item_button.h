#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "metagame/economy/items/iitem.h"
#include "ui/components/items/item_view_config.h"
#include "ui/components/items/tile_button.h"

namespace ui {

// What a tile says about an item's amount: nothing for a single thing, diamonds in full, all else in short.
std::string GetTileAmountText(const metagame::IItem& item);

// The tile of anything but a hero.
class ItemButton final : public TileButton {
public:
    // Leaves nothing of the item shown before.
    void SetItem(const metagame::IItem& item, ItemViewConfig flags, std::function<void()> click = {},
                 std::function<void(BasicButtonHoldState)> hold = {});

    void SetTitleText(std::string_view titleText) { ShowText(title_, "TileTitle", titleText); }
    void SetLevel(int level) { ShowPips(level); }
    void SetHideAmount(bool hideAmount) { amountText->SetVisible(!hideAmount && !amountText->Text().empty()); }
    void SetBigAmount(bool bigAmount) { amountText->SetFontSize(bigAmount ? 60 : 46); }

private:
    Ref<Node> title_, factionGlow_;
};

}  // namespace ui
