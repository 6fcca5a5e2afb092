#pragma once

#include <array>
#include <cstddef>

// A team's five places are numbered in one way by the battle and by saved decks, in another on the pitch of the match
// setup, and in a third by the panel of team bonuses. A team is an array or vector of heroes; places it lacks are
// empty.
namespace ui::HeroSlotsHelper {

using Order = std::array<std::size_t, 5>;

template <class Team>
Team Reorder(const Team& team, const Order& order) {
    Team ordered{};
    if constexpr (requires { ordered.resize(0); }) ordered.resize(order.size());
    for (std::size_t slot = 0; slot < order.size(); ++slot) {
        if (order[slot] < team.size()) ordered[slot] = team[order[slot]];
    }
    return ordered;
}

// For each place on the pitch, the battle's.
inline constexpr Order EngineSlots{2, 1, 3, 0, 4};

constexpr int ToEngineInvertedOrder(int slotId) {
    return static_cast<int>(EngineSlots.at(static_cast<std::size_t>(slotId)));
}
template <class Team>
Team ToViewOrder(const Team& engineOrder) {
    return Reorder(engineOrder, EngineSlots);
}
template <class Team>
Team ToEngineOrder(const Team& viewOrder) {
    return Reorder(viewOrder, {3, 1, 0, 2, 4});
}
template <class Team>
Team ToTeamBonusOrder(const Team& viewOrder) {
    return Reorder(viewOrder, {0, 1, 3, 4, 2});
}

}  // namespace ui::HeroSlotsHelper
