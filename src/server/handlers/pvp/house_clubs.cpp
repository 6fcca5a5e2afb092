/*
 * Writes the clubs of the house, as listed in PvPRules, into the same account documents that
 * players have. Each gets a profile, heroes and decks for both modes, so that code which reads a
 * player's saved teams can read theirs too. GetHouseClubIds gives the names under which
 * UpdateHouseClubs stores them, in the order of the list.
 */
#include "server/handlers/pvp/house_clubs.h"

#include <algorithm>

#include "metagame/heroes/deck/deck.h"
#include "metagame/social/pvp/pvp_modes.h"
#include "server/handlers/pvp/pvp_rules.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using battle::MatchType;

namespace {

constexpr int TeamSize = 5;

protos::TierType GetFirstTier(const metagame::MetagameHeroConfig& config, const std::string& heroKey) {
    const std::int32_t rarity = config.GetHeroInfo(heroKey, "House club").Metadata.Rarity;
    // Rarity 3 and up starts at E, 2 at R, and anything lower at C.
    return rarity > 2 ? protos::E : rarity == 2 ? protos::R : protos::C;
}

protos::AuthenticatePayload Describe(RouteContext& context, const std::string& id, const PvPRules::HouseClub& club) {
    const auto& config = Config<metagame::MetagameHeroConfig>(context);
    protos::AuthenticatePayload state;
    state.mutable_dataplayer()->set_id(id);
    state.mutable_dataplayer()->set_username(club.Name);
    state.mutable_dataplayer()->set_clubbadgemask(club.BadgeId);
    state.mutable_dataplayer()->set_campaignstageid(std::max(1, club.Level));
    state.mutable_dataplayer()->set_servernumber(1);
    for (const std::string& heroKey : club.Heroes) {
        protos::DataInventoryHero& hero = *state.add_heroes();
        // The key of the hero serves as its id as well, and the decks below refer to heroes by
        // that id.
        hero.set_id(heroKey);
        hero.set_iteminfoid(heroKey);
        hero.set_tier(GetFirstTier(config, heroKey));
        hero.set_baselevel(club.Level);
    }
    for (const MatchType matchType : {MatchType::PvpArena, MatchType::PvpLegends}) {
        for (std::int32_t team = 0; team < metagame::GetPvPTeamCount(matchType); ++team) {
            protos::DataDeck& deck = *state.add_datadecks();
            deck.set_deckkey(std::string(metagame::GetDeckKey(matchType)));
            deck.set_deckid(team);
            // Deals the heroes out in the order of the list, five to a deck: team 1 gets slots 5
            // to 9. Of 12 heroes team 2 gets the last two, and a later team would get an empty
            // deck. Each mode starts again from the first hero.
            for (int slot = team * TeamSize; slot < std::min(state.heroes_size(), (team + 1) * TeamSize); ++slot) {
                deck.add_heroids(state.heroes(slot).id());
            }
        }
    }
    return state;
}

}  // namespace

std::vector<std::string> GetHouseClubIds(const RouteContext& context) {
    std::vector<std::string> ids(PvPRules::Get(context).HouseClubs.size());
    // The id is the club's place in the list, from "house/1" on, so a club that moves in the list
    // takes over another's account.
    for (std::size_t i = 0; i < ids.size(); ++i) ids[i] = "house/" + std::to_string(i + 1);
    return ids;
}

void UpdateHouseClubs(RouteContext& context) {
    const std::vector<PvPRules::HouseClub>& clubs = PvPRules::Get(context).HouseClubs;
    const std::vector<std::string> ids = GetHouseClubIds(context);
    for (std::size_t i = 0; i < clubs.size(); ++i) {
        Document& account = context.Documents().Open("accounts/" + ids[i]);
        // Replaces the whole payload, so whatever else was saved in it is gone after an update.
        account.Get<protos::AuthenticatePayload>() = Describe(context, ids[i], clubs[i]);
    }
}

}  // namespace server
