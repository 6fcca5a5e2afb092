/*
 * Saves decks in two steps: the cache takes the new teams first, so the game has them at once, and
 * then the request is made. Only decks that changed are reported to analytics.
 */
#include "metagame/heroes/deck/metagame_deck_client.h"

#include <string>
#include <utility>

#include "analytics/catalogue/analytics_wrapper.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "protocol/base.pb.h"
#include "protocol/routes/deck.h"
#include "protocol/set_deck.pb.h"

namespace metagame {

void MetagameDeckClient::SetMultipleDecks(std::string_view deckKey, const std::vector<SetDeckInfo>& infos,
                                          SuccessCallback success, FailureCallback failure) {
    const std::vector<Deck> changed = Provider().DeckCache().OptSetMultipleDecks(deckKey, infos);
    // With nothing to save, success is called before this method returns, so callers must be ready
    // for that.
    if (changed.empty()) {
        if (success) success();
        return;
    }
    for (const Deck& deck : changed) {
        std::vector<analytics::AnalyticsDeckHeroInfo> heroes;
        for (const HeroPtr& hero : deck.Heroes) {
            // Empty places are skipped, so a position in this list isn't the slot.
            if (hero) heroes.push_back({hero->HeroKey(), hero->TierNum()});
        }
        analytics::AnalyticsWrapper::SetDeck(deck.DeckKey, deck.DeckId, heroes);
    }
    protos::SetMultipleDecksArgs args;
    args.set_deckkey(std::string(deckKey));
    // The request carries each info given, also those whose deck didn't change.
    for (const SetDeckInfo& info : infos) {
        protos::DataSetDeckInfo& message = *args.add_setdeckinfos();
        message.set_deckid(info.DeckId);
        message.mutable_heroids()->Add(info.HeroIds.begin(), info.HeroIds.end());
    }
    Request<routes::SetMultipleDecks>(args, std::move(success), std::move(failure));
}

}  // namespace metagame
