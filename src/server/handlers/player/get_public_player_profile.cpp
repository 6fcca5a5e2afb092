#include "protocol/get_public_player_profile.pb.h"
#include "server/route.h"

namespace server {
namespace {

// A team as others see it: one entry for each slot, with what the hero in it wears.
protos::DataPublicDeck ShowDeck(const protos::DataDeck& deck, const protos::AuthenticatePayload& state) {
    protos::DataPublicDeck shown;
    shown.set_deckkey(deck.deckkey());
    shown.set_deckid(deck.deckid());
    for (const std::string& heroId : deck.heroids()) {
        protos::DataHero& slot = *shown.add_heroes();
        for (const protos::DataInventoryHero& hero : state.heroes()) {
            if (hero.id() != heroId) continue;
            slot.set_id(hero.iteminfoid());
            slot.set_tier(hero.tier());
            slot.set_baselevel(hero.baselevel());
            slot.set_isresonated(hero.isresonated());
            for (const protos::DataGear& gear : state.datagears()) {
                if (gear.heroid() != heroId) continue;
                protos::DataHeroGear& worn = *slot.add_gears();
                worn.set_gearkey(gear.iteminfoid());
                worn.set_exp(gear.exp());
                worn.set_faction(gear.faction());
            }
        }
    }
    return shown;
}

}  // namespace

const Serve<routes::GetPublicPlayerProfile> getPublicPlayerProfile([](RouteContext& context,
                                                                      const protos::GetPublicPlayerProfileArgs& args) {
    const auto& state = context.Account(args.publicid()).Get<protos::AuthenticatePayload>();
    const protos::DataPlayer& player = state.dataplayer();
    protos::GetPublicPlayerProfileResponse answer;
    answer.set_publicid(args.publicid());
    answer.set_username(player.username());
    answer.set_campaignstageid(player.campaignstageid());
    answer.set_clubbadgemask(player.clubbadgemask());
    answer.set_servernumber(player.servernumber());
    *answer.mutable_resonation() = state.dataresonation();
    for (const std::string& key : args.deckkeys()) {
        for (const protos::DataDeck& deck : state.datadecks()) {
            if (deck.deckkey() == key && deck.deckid() == 0) (*answer.mutable_decks())[key] = ShowDeck(deck, state);
        }
    }
    return answer;
});

}  // namespace server
