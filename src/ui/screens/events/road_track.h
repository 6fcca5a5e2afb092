#pragma once

#include <cstdint>
#include <span>

// Where a score lies on the king's road. Each chest has a cell, which reaches halfway to its neighbours; `thresholds`
// are the scores of the chests, rising.
namespace ui::RoadTrack {

using Thresholds = std::span<const std::int64_t>;

// How far the bar runs through a cell: 0.5 is at its chest.
float BarFill(Thresholds thresholds, std::int64_t score, std::size_t cell);
// The cell in which the player's pin stands.
std::size_t PinCell(Thresholds thresholds, std::int64_t score);
// The cell that the list begins with: the one before the last chest that is reached.
std::size_t CurrentCell(Thresholds thresholds, std::int64_t score);

}  // namespace ui::RoadTrack
