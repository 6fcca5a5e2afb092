/*
 * Stores several teams of one mode from a single request, and has the stored teams put in order at
 * login. The handler first writes all teams into the player's state and then lets
 * SendMisplacedAway judge them together. At login the same function works through TakeOverTeams,
 * which empties the wrong places without refusing anything.
 */
#include <algorithm>
#include <string>

#include "metagame/heroes/deck/deck.h"
#include "protocol/routes/deck.h"
#include "protocol/set_deck.pb.h"
#include "server/handlers/deck/misplaced.h"
#include "server/handlers/earlier/earlier.h"
#include "server/handlers/match/match_row.h"
#include "server/route.h"

namespace server {

using battle::MatchType;

const Serve<routes::SetMultipleDecks> setMultipleDecks([](RouteContext& context,
                                                          const protos::SetMultipleDecksArgs& args) {
    constexpr int MaxSlots = 5;
    constexpr int MaxDecks = 10;
    Require(metagame::IsDeckKey(args.deckkey()), "There is no such deck");
    auto& decks = *context.State().mutable_datadecks();
    const auto& heroes = context.State().heroes();
    for (const protos::DataSetDeckInfo& info : args.setdeckinfos()) {
        // Team ids run from 0 to 9. A team may name fewer than five heroes, and is then stored as
        // short as it came.
        Require(info.deckid() >= 0 && info.deckid() < MaxDecks && info.heroids_size() <= MaxSlots,
                "There is no such deck");
        const auto known = std::ranges::find_if(decks, [&](const protos::DataDeck& deck) {
            return deck.deckkey() == args.deckkey() && deck.deckid() == info.deckid();
        });
        // A team saved for the first time gets a new entry. If one request names the same id
        // twice, the second finds the first one's entry and replaces its heroes.
        protos::DataDeck& deck = known == decks.end() ? *decks.Add() : *known;
        deck.set_deckkey(args.deckkey());
        deck.set_deckid(info.deckid());
        deck.clear_heroids();
        for (const std::string& heroId : info.heroids()) {
            // Heroes that have left meanwhile leave their places empty.
            const bool isOwned = std::ranges::find(heroes, heroId, &protos::DataInventoryHero::id) != heroes.end();
            deck.add_heroids(isOwned ? heroId : std::string(metagame::EmptyId));
        }
    }
    // One request may move a hero from team to team.
    Require(!SendMisplacedAway(context.State(), args.deckkey()), "A hero who can't stand there");
    // Nor may they follow each other into the battles of one row: it begins anew.
    if (args.deckkey() == metagame::GetDeckKey(MatchType::PvpLegends)) MatchRow(context, MatchType::PvpLegends).Drop();
});

const AtLogin takeOverTeams([](RouteContext& context) { TakeOverTeams(context.State()); });

}  // namespace server
