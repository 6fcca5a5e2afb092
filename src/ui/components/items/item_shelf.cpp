/*
 * Puts an item box into a layout that grows with its content. Attach makes the getter that feeds
 * the box, so it has to be called before Show. Show replaces the items and asks for a new layout,
 * in which Measure works out the height from their count.
 */
#include "ui/components/items/item_shelf.h"

#include <algorithm>
#include <cmath>

#include "engine/views/element.h"
#include "ui/components/items/item_box_view_controller.h"
#include "ui/framework/controller.h"

namespace ui {

ELEMENT(ItemShelf, Widget, itemBoxView, maxRows)

void ItemShelf::Attach(Controller& screen, ITipShower* tips, ItemViewConfig flags) {
    items_ = std::make_shared<metagame::ListItemGetter>();
    screen.AddComponent<ItemBoxViewController>(*itemBoxView, tips, ItemSource{.Getter = items_}, flags);
}

void ItemShelf::Show(metagame::ListedItems items) {
    // Counted before the list is moved away.
    count_ = items.size();
    items_->SetItems(std::move(items));
    MarkLayout();
}

// Tiles are square, so a row with its gap is about as high as a column is wide.
LayoutSize ItemShelf::Measure(Axis axis) {
    if (axis == Axis::Horizontal) return {};
    constexpr float Padding = 16;
    const auto columns = static_cast<float>(itemBoxView->scrollerGrid->Columns());
    // With 4 columns and a width of 416, a row is (416 - 16) / 4 = 100 high. Ten items need 3
    // rows, so 300 + 16 + 4 = 320; 15 items need 4, cut to 3.4, so 360. An empty shelf keeps the
    // height of one row. maxRows must not be below 1, the lower bound of the clamp.
    const float rows = std::clamp(std::ceil(static_cast<float>(count_) / columns), 1.0f, maxRows);
    const float height = rows * (Box().Width() - Padding) / columns + Padding + 4;
    return {height, height, 0};
}

}  // namespace ui
