#pragma once

namespace metagame {
class MetagameProvider;
}

namespace ui {

// Whether it is time to ask for a rating: once on a device that has a store, of a player who has won the first
// chapter and signed a hero.
bool IsRatingDue(const metagame::MetagameProvider& provider);

}  // namespace ui
