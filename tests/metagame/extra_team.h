#pragma once

#include <algorithm>
#include <string>

#include "protocol/authenticate_payload.pb.h"
#include "server/route_context.h"

namespace testing {

// For GameServer::As: one more team, of copies of the campaign's heroes, since nobody can stand in two teams of a mode.
inline void AddTeam(server::RouteContext& context, const std::string& deckKey, std::int32_t deckId) {
    protos::AuthenticatePayload& state = context.State();
    protos::DataDeck deck = state.datadecks(0);
    deck.set_deckkey(deckKey);
    deck.set_deckid(deckId);
    for (std::string& heroId : *deck.mutable_heroids()) {
        const auto hero = std::ranges::find(state.heroes(), heroId, &protos::DataInventoryHero::id);
        if (hero == state.heroes().end()) continue;
        protos::DataInventoryHero copy = *hero;
        heroId += " of " + deckKey + std::to_string(deckId);
        copy.set_id(heroId);
        *state.add_heroes() = copy;
    }
    *state.add_datadecks() = deck;
}

}  // namespace testing
