#include <algorithm>
#include <set>
#include <string>
#include <string_view>

#include "metagame/heroes/deck/deck.h"
#include "protocol/routes/deck.h"
#include "protocol/set_deck.pb.h"
#include "server/handlers/match/match_row.h"
#include "server/route.h"

namespace server {

using battle::MatchType;

namespace {

// Empties the places of those whom the game locks in its list of heroes: who stands in another team of the mode already,
// a teammate's copy, and against other players guests. Returns whether there were any.
bool SendMisplacedAway(protos::AuthenticatePayload& state, std::string_view deckKey) {
    const bool isPvP =
        deckKey == metagame::GetDeckKey(MatchType::PvpArena) || deckKey == metagame::GetDeckKey(MatchType::PvpLegends);
    bool wereAny = false;
    std::set<std::string_view> placed;
    for (protos::DataDeck& deck : *state.mutable_datadecks()) {
        if (deck.deckkey() != deckKey) continue;
        std::set<std::string_view> kinds;
        for (std::string& heroId : *deck.mutable_heroids()) {
            const auto hero = std::ranges::find(state.heroes(), heroId, &protos::DataInventoryHero::id);
            if (hero == state.heroes().end()) continue;
            const bool isWelcome = !isPvP || hero->expiresat() == 0;
            if (isWelcome && placed.insert(hero->id()).second && kinds.insert(hero->iteminfoid()).second) continue;
            heroId = metagame::EmptyId;
            wereAny = true;
        }
    }
    return wereAny;
}

}  // namespace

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

// Teams of earlier versions may hold them still, and whoever changed such a team would be refused.
const AtLogin sendMisplacedAway([](RouteContext& context) {
    std::set<std::string> deckKeys;
    for (const protos::DataDeck& deck : context.State().datadecks()) deckKeys.insert(deck.deckkey());
    for (const std::string& deckKey : deckKeys) SendMisplacedAway(context.State(), deckKey);
});

}  // namespace server
