#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "battle/simulation/data/match_type.h"
#include "metagame/heroes/empty_id.h"
#include "metagame/heroes/hero/hero.h"

namespace metagame {

// A saved formation: who stands where in a mode of battles.
struct Deck {
    Deck() = default;
    Deck(std::string deckKey, std::int32_t deckId, std::vector<std::string> heroIds = {})
        : DeckKey(std::move(deckKey)), DeckId(deckId), HeroIds(std::move(heroIds)) {}

    std::string DeckKey;
    std::int32_t DeckId = 0;           // modes of several matches in a row have one for each, from 0
    std::vector<std::string> HeroIds;  // slot by slot; EmptyId where nobody stands
    HeroList Heroes = HeroList(5);     // the same as models; null where nobody stands
};

// What is saved into one deck.
struct SetDeckInfo {
    std::int32_t DeckId = 0;
    std::vector<std::string> HeroIds;
};

// Some modes share their decks. Throws for a match that no mode has.
std::string_view GetDeckKey(battle::MatchType matchType);
bool IsDeckKey(std::string_view key);

struct DeckPlace {
    std::string_view DeckKey;
    std::int32_t DeckId = 0;
    std::string* HeroId = nullptr;
};

// A hero rises and uses up others, who leave their places. In each mode it takes the first of these, unless it or a copy
// of it stands in one of the mode's teams already. `heroes` has all of them still.
void TakeOverPlaces(std::vector<DeckPlace> places, const Hero& risen, const std::vector<std::string>& usedUp,
                    const HeroList& heroes);

}  // namespace metagame
