/*
 * Builds the grid row by row into one vector and lights tiles by computing their index in it.
 * PopulateTiles has to run before ShowRange, and again after a change of the counts, since the
 * index relies on the current column count.
 */
#include "ui/components/heroes/hero_range_view.h"

#include "engine/views/element.h"

namespace ui {

void HeroRangeView::ClearTiles() {
    for (const auto& tile : allTiles_) tile->Owner().Destroy();
    allTiles_.clear();
}

void HeroRangeView::PopulateTiles() {
    ClearTiles();
    for (int row = 0; row < countVertical; ++row) {
        for (int column = 0; column < countHorizontal; ++column) {
            // Columns are centred and rows start at zero: of 5 columns, the first lies at -2 and
            // the last at 2.
            const Vec2 place{static_cast<float>(column - countHorizontal / 2), static_cast<float>(row)};
            Node& node = Owner().AddChild("tile");
            RectTransform::Of(node).Pin(Anchor::Center, tileSize * (rangeOffset + place));
            RectTransform::Of(node).SetSize(tileSize);
            auto& tile = node.Add<Picture>();
            tile.SetSpriteKey("tile_range");
            tile.SetTouchable(false);
            tile.SetColor((row + column) % 2 == 0 ? evenTileColor : oddTileColor);
            allTiles_.emplace_back(&tile);
        }
    }
}

void HeroRangeView::SetSlotPosition(int slotId, int slotCount) {
    // With 5 slots and tiles 100 wide, slot 0 gives -200 and slot 4 gives 200.
    Box().SetAnchoredPosition({tileSize.x * static_cast<float>(slotId - slotCount / 2), 0});
}

void HeroRangeView::ShowRange(std::span<const std::pair<int, int>> tiles) {
    HideAll();
    for (const auto& [x, y] : tiles) {
        const int column = x + countHorizontal / 2;
        const auto index = static_cast<std::size_t>(y * countHorizontal + column);
        // The column needs its own check, or x = 3 in row 0 of a 5-wide grid would give index 5
        // and light the next row. A negative y wraps to a huge index and fails the size check.
        if (column >= 0 && column < countHorizontal && index < allTiles_.size()) allTiles_[index]->SetEnabled(true);
    }
}

void HeroRangeView::HideAll() {
    for (const auto& tile : allTiles_) tile->SetEnabled(false);
}

void HeroRangeView::ToggleTilesVisibility() {
    for (const auto& tile : allTiles_) tile->SetEnabled(!tile->Enabled());
}

ELEMENT(HeroRangeView, Widget, rangeOffset, tileSize, countHorizontal, countVertical, oddTileColor, evenTileColor)

}  // namespace ui
