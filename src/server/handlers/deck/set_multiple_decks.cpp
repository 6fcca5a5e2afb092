#include <algorithm>
#include <set>

#include "metagame/heroes/deck/deck.h"
#include "protocol/routes/deck.h"
#include "protocol/set_deck.pb.h"
#include "server/route.h"

namespace server {

const Serve<routes::SetMultipleDecks> setMultipleDecks([](RouteContext& context,
                                                          const protos::SetMultipleDecksArgs& args) {
    constexpr int MaxSlots = 5;
    constexpr int MaxDecks = 10;
    Require(metagame::IsDeckKey(args.deckkey()), "There is no such deck");
    auto& decks = *context.State().mutable_datadecks();
    const auto& heroes = context.State().heroes();
    for (const protos::DataSetDeckInfo& info : args.setdeckinfos()) {
        Require(info.deckid() >= 0 && info.deckid() < MaxDecks && info.heroids_size() <= MaxSlots,
                "There is no such deck");
        const auto known = std::ranges::find_if(decks, [&](const protos::DataDeck& deck) {
            return deck.deckkey() == args.deckkey() && deck.deckid() == info.deckid();
        });
        protos::DataDeck& deck = known == decks.end() ? *decks.Add() : *known;
        deck.set_deckkey(args.deckkey());
        deck.set_deckid(info.deckid());
        deck.clear_heroids();
        std::set<std::string> placed;
        for (const std::string& heroId : info.heroids()) {
            // Heroes that have left meanwhile leave their places empty.
            const bool isOwned = std::ranges::find(heroes, heroId, &protos::DataInventoryHero::id) != heroes.end();
            deck.add_heroids(isOwned ? heroId : std::string(metagame::EmptyId));
            Require(!isOwned || placed.insert(heroId).second, "A hero can't stand in two places");
        }
    }
});

}  // namespace server
