/*
 * Keeps the saved decks by key and number, each with its hero ids and the matching models. Enrich
 * derives the models from the ids and blanks ids that no hero answers to. Log-ins, updates and new
 * teams go through Enrich and then notify the observers, while ascensions and settled ids rewrite
 * the ids alone.
 */
#include "metagame/heroes/deck/metagame_deck_cache.h"

#include <algorithm>

#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "protocol/authenticate_payload.pb.h"

namespace metagame {

MetagameDeckCache::MetagameDeckCache(MetagameProvider& provider) : MetagameCache(provider) {
    // Only ids change here; the models follow with the next ForceRefreshDecks.
    ascensions_ = provider.HeroCache().Ascending.Subscribe([this](const Hero& risen, const auto& usedUp) {
        std::vector<DeckPlace> places;
        for (auto& [code, deck] : decks_) {
            // The places point into decks_, so no deck may be added or resized until
            // TakeOverPlaces is done.
            for (std::string& heroId : deck.HeroIds) places.push_back({deck.DeckKey, deck.DeckId, &heroId});
        }
        TakeOverPlaces(std::move(places), risen, usedUp, Provider().HeroCache().GetAllHeroes());
    });
}

void MetagameDeckCache::OnLogin(const LoginData& login) {
    // What the server doesn't have was never saved.
    decks_.Clear();
    UpdateCache(login.Payload.datadecks());
}

void MetagameDeckCache::UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataDeck>& decks) {
    for (const protos::DataDeck& deck : decks) {
        // A deck with the same code is replaced whole. Decks that the message leaves out stay as
        // they are.
        decks_[GetDeckCode(deck.deckkey(), deck.deckid())] =
            Deck(deck.deckkey(), deck.deckid(), {deck.heroids().begin(), deck.heroids().end()});
    }
    ForceRefreshDecks();
}

void MetagameDeckCache::TakeSettledIds() {
    for (auto& [code, deck] : decks_) {
        for (std::string& heroId : deck.HeroIds) heroId = CurrentId(heroId);
    }
}

const Deck* MetagameDeckCache::FindDeck(std::string_view deckKey, std::int32_t deckId) const {
    return decks_.Find(GetDeckCode(deckKey, deckId));
}

Deck MetagameDeckCache::GetDeck(std::string_view deckKey, std::int32_t deckId) const {
    const Deck* deck = FindDeck(deckKey, deckId);
    return deck ? *deck : Deck(std::string(deckKey), deckId);
}

bool MetagameDeckCache::DeckHasHeroId(std::string_view deckKey, std::string_view heroId) const {
    // Looks at deck 0 only, so a hero in a later team of the mode isn't found.
    const Deck* deck = FindDeck(deckKey, 0);
    return deck && std::ranges::find(deck->HeroIds, heroId) != deck->HeroIds.end();
}

std::vector<std::string> MetagameDeckCache::GetHeroIds(const HeroList& heroes) {
    std::vector<std::string> ids;
    for (const HeroPtr& hero : heroes) ids.push_back(hero ? hero->Id() : std::string(EmptyId));
    return ids;
}

std::string MetagameDeckCache::GetDeckCode(std::string_view deckKey, std::int32_t deckId) {
    // Deck 2 of "gauntlet" has the code "gauntlet:2".
    return std::string(deckKey) + ":" + std::to_string(deckId);
}

std::vector<Deck> MetagameDeckCache::OptSetMultipleDecks(std::string_view deckKey,
                                                         const std::vector<SetDeckInfo>& infos) {
    std::vector<Deck> changed;
    for (const SetDeckInfo& info : infos) {
        // An unsaved deck comes back with five empty places, so five EmptyIds for it count as no
        // change.
        if (GetHeroIds(GetDeckHeroes(deckKey, info.DeckId)) == info.HeroIds) continue;
        changed.emplace_back(std::string(deckKey), info.DeckId, info.HeroIds);
    }
    if (changed.empty()) return changed;
    for (Deck& deck : changed) {
        // Enriched before it is stored, so the returned copy and the cached one hold the same
        // models.
        Enrich(deck);
        decks_[GetDeckCode(deckKey, deck.DeckId)] = deck;
    }
    NotifyObservers();
    return changed;
}

void MetagameDeckCache::ForceRefreshDecks() {
    for (auto& [code, deck] : decks_) Enrich(deck);
    NotifyObservers();
}

void MetagameDeckCache::Enrich(Deck& deck) const {
    deck.Heroes.assign(deck.HeroIds.size(), nullptr);
    for (std::size_t slot = 0; slot < deck.HeroIds.size(); ++slot) {
        // Heroes have to be in their cache by now: an id that finds none is overwritten with
        // EmptyId, and the place stays empty even if the hero arrives later.
        deck.Heroes[slot] = Provider().HeroCache().GetHero(deck.HeroIds[slot]);
        deck.HeroIds[slot] = deck.Heroes[slot] ? deck.Heroes[slot]->Id() : std::string(EmptyId);
    }
}

}  // namespace metagame
