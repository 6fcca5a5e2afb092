#pragma once

#include <span>
#include <utility>
#include <vector>

#include "engine/ui/picture.h"

namespace ui {

using namespace engine;

// A hero's reach, as lit tiles of a checkered grid that lies over the hero's slot.
class HeroRangeView final : public Widget {
public:
    Vec2 rangeOffset;  // in tiles
    Vec2 tileSize{100, 100};
    int countHorizontal = 5, countVertical = 5;
    Color oddTileColor, evenTileColor;

    void PopulateTiles();
    void ClearTiles();
    void SetSlotPosition(int slotId, int slotCount);
    // x counts from the middle column, y from the first row. What lies outside the grid is left out.
    void ShowRange(std::span<const std::pair<int, int>> tiles);
    void HideAll();
    void ToggleTilesVisibility();

private:
    std::vector<Ref<Picture>> allTiles_;
};

}  // namespace ui
