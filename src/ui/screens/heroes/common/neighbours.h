#pragma once

#include <algorithm>
#include <functional>

#include "metagame/heroes/hero/hero.h"

namespace ui {

// The hero so many places after this one in the list that it was opened from; null beyond the list's ends.
using FindNeighbour = std::function<metagame::HeroPtr(const metagame::Hero& hero, int offset)>;

// Heroes of the collection share one id, so it takes id and key to tell who is meant.
template <class List>
metagame::HeroPtr GetHeroInList(const List& list, const metagame::Hero& hero, int offset) {
    const auto found = std::ranges::find_if(
        list, [&](const auto& item) { return item->Id() == hero.Id() && item->Type() == hero.Type(); });
    const std::ptrdiff_t place = found - list.begin() + offset;
    if (found == list.end() || place < 0 || place >= std::ssize(list)) return nullptr;
    return std::dynamic_pointer_cast<metagame::Hero>(list.begin()[place]);
}

}  // namespace ui
