/*
 * Goes through the teams of one mode in stored order and writes EmptyId over heroes who can't
 * stay, so a hero in two teams keeps the place that comes first.
 */
#include "server/handlers/deck/misplaced.h"

#include <algorithm>
#include <set>
#include <string>

#include "metagame/heroes/deck/deck.h"

namespace server {

using battle::MatchType;

bool SendMisplacedAway(protos::AuthenticatePayload& state, std::string_view deckKey) {
    const bool isPvP =
        deckKey == metagame::GetDeckKey(MatchType::PvpArena) || deckKey == metagame::GetDeckKey(MatchType::PvpLegends);
    bool wereAny = false;
    // The views point at ids in the inventory, which this function doesn't change. A view of
    // heroId would be spoilt when its place is emptied.
    std::set<std::string_view> placed;
    for (protos::DataDeck& deck : *state.mutable_datadecks()) {
        if (deck.deckkey() != deckKey) continue;
        std::set<std::string_view> kinds;
        for (std::string& heroId : *deck.mutable_heroids()) {
            const auto hero = std::ranges::find(state.heroes(), heroId, &protos::DataInventoryHero::id);
            if (hero == state.heroes().end()) continue;
            const bool isWelcome = !isPvP || hero->expiresat() == 0;
            // Guests are turned away before either set learns of them, so they don't block a copy
            // that may stay.
            if (isWelcome && placed.insert(hero->id()).second && kinds.insert(hero->iteminfoid()).second) continue;
            heroId = metagame::EmptyId;
            wereAny = true;
        }
    }
    return wereAny;
}

}  // namespace server
