/*
 * Declares the cache of saved decks, which is read by deck key or match type and changed a whole
 * team at a time. The getters hand out copies, except FindDeck, whose pointer leads into the cache
 * itself.
 */
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/ordered_map.h"
#include "metagame/framework/metagame_cache.h"
#include "metagame/heroes/deck/deck.h"

namespace google::protobuf {
template <typename Element>
class RepeatedPtrField;
}
namespace protos {
class DataDeck;
}

namespace metagame {

// The player's saved formations. Heroes that are gone have left their places.
class MetagameDeckCache final : public MetagameCache {
public:
    explicit MetagameDeckCache(MetagameProvider& provider);

    void OnLogin(const LoginData& login) override;
    std::size_t Count() const override { return decks_.Size(); }
    void TakeSettledIds() override;
    void UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataDeck>& decks);

    // Null when none was saved.
    const Deck* FindDeck(std::string_view deckKey, std::int32_t deckId) const;
    // An empty one then.
    Deck GetDeck(std::string_view deckKey, std::int32_t deckId) const;
    // GetDeckKey throws for a match type without a key, and so do the reads by match type.
    Deck GetDeck(battle::MatchType matchType, std::int32_t deckId) const {
        return GetDeck(GetDeckKey(matchType), deckId);
    }
    // An unsaved deck gives five nulls, not an empty list.
    HeroList GetDeckHeroes(std::string_view deckKey, std::int32_t deckId) const {
        return GetDeck(deckKey, deckId).Heroes;
    }
    HeroList GetDeckHeroes(battle::MatchType matchType, std::int32_t deckId) const {
        return GetDeck(matchType, deckId).Heroes;
    }
    bool DeckHasHeroId(std::string_view deckKey, std::string_view heroId) const;
    // Null heroes become EmptyId, so the list keeps its length and its slots.
    static std::vector<std::string> GetHeroIds(const HeroList& heroes);
    static std::string GetDeckCode(std::string_view deckKey, std::int32_t deckId);

    // Those that changed.
    std::vector<Deck> OptSetMultipleDecks(std::string_view deckKey, const std::vector<SetDeckInfo>& infos);
    // Heroes came, went or changed.
    void ForceRefreshDecks();

private:
    // Rebuilds the models from the ids and blanks ids without a hero, so both lists end up equally
    // long.
    void Enrich(Deck& deck) const;

    base::OrderedMap<std::string, Deck> decks_;
    // Its callback writes into decks_. Declared after it, so it is destroyed first.
    engine::Subscription ascensions_;
};

}  // namespace metagame
