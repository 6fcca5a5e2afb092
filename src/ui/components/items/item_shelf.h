#pragma once

#include <memory>

#include "metagame/economy/items/iitem.h"
#include "ui/components/items/item_box_view.h"
#include "ui/components/items/item_view_config.h"

namespace metagame {
class ListItemGetter;
}

namespace ui {

class Controller;
class ITipShower;

// An item box for popups: as high as the rows of what it is given, and scrolling beyond `maxRows`.
//
//     <ItemShelf id="prizes" columns="4"/>        prizes->Attach(*this, &Tips());  …  prizes->Show(items);
class ItemShelf final : public Widget {
public:
    Ref<ItemBoxView> itemBoxView;
    float maxRows = 3.4f;

    // Makes the box a part of the screen. Without a tip shower its tiles tell nothing.
    void Attach(Controller& screen, ITipShower* tips, ItemViewConfig flags = ItemViewConfig::None);
    void Show(metagame::ListedItems items);

    LayoutSize Measure(Axis axis) override;

private:
    std::shared_ptr<metagame::ListItemGetter> items_;
    std::size_t count_ = 0;
};

}  // namespace ui
