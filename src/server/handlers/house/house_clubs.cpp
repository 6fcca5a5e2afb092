/*
 * Gives the clubs described in the content accounts like those of players. At each login every
 * club is turned into a complete player state, with heroes, towers and decks, and stored if it
 * differs from what its account holds. Ids come from a club's position in the content, so they
 * stay the same between logins while the order does. The guilds are founded once the accounts are
 * up to date.
 */
#include "server/handlers/house/house_clubs.h"

#include <algorithm>

#include "metagame/heroes/deck/deck.h"
#include "metagame/heroes/hero/metagame_hero_config.h"
#include "metagame/progression/towers/metagame_faction_tower_config.h"
#include "metagame/social/pvp/pvp_modes.h"
#include "protocol/codec.h"
#include "server/handlers/house/house.h"
#include "server/handlers/house/house_guilds.h"
#include "server/own_config.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using battle::MatchType;

namespace {

// Club heroes are listed team after team, so this number decides where each team begins.
constexpr int TeamSize = 5;
constexpr std::string_view IdPrefix = "house-";

// The lowest that a hero of this level can have.
protos::TierType GetTier(const metagame::MetagameHeroConfig& config, const std::string& heroKey, std::int32_t level) {
    // Climbs from the rarity's first tier until the level fits. If three tiers in a row allowed
    // levels 40, 60 and 80, level 70 would climb two of them. It stops at A even when the level is
    // higher still.
    const auto& hero = config.GetHeroInfo(heroKey, "House club").Metadata;
    auto tier = static_cast<int>(config.GetInitialTierByRarity(hero.Rarity));
    while (tier < protos::A && config.GetMaxLevel(static_cast<metagame::TierType>(tier), hero.Faction) < level) ++tier;
    return static_cast<protos::TierType>(tier);
}

protos::AuthenticatePayload Describe(RouteContext& context, const std::string& id, const House::Club& club) {
    const auto& config = Config<metagame::MetagameHeroConfig>(context);
    protos::AuthenticatePayload state;
    state.mutable_dataplayer()->set_id(id);
    state.mutable_dataplayer()->set_username(club.Name);
    state.mutable_dataplayer()->set_clubbadgemask(club.BadgeId);
    state.mutable_dataplayer()->set_campaignstageid(club.Stage);
    state.mutable_dataplayer()->set_worldtowerstageid(club.Floor);
    state.mutable_dataplayer()->set_servernumber(1);
    for (const auto& [faction, rules] : Config<metagame::MetagameFactionTowerConfig>(context).ConfigMap) {
        protos::DataFactionTower& tower = *state.add_datafactiontowers();
        tower.set_factionname(faction);
        const auto climbers = std::ranges::count(club.Heroes, faction, [&](const std::string& heroKey) {
            return config.GetHeroInfo(heroKey, "House club").Metadata.Faction;
        });
        // Multiplied before dividing, so that small floors aren't lost: floor 120 with 3 heroes of
        // the faction gives 60. Floor 5 with one hero would give 0, which is raised to 1.
        tower.set_stageid(std::max(club.Floor * static_cast<std::int32_t>(climbers) / 6, 1));
    }
    for (const std::string& heroKey : club.Heroes) {
        protos::DataInventoryHero& hero = *state.add_heroes();
        // The hero's key serves as its id. A random id would make the state differ at each login,
        // and the account would be written every time.
        hero.set_id(heroKey);
        hero.set_iteminfoid(heroKey);
        hero.set_tier(GetTier(config, heroKey, club.Level));
        hero.set_baselevel(club.Level);
    }
    for (const MatchType matchType :
         {MatchType::Campaign, MatchType::WorldTower, MatchType::PvpArena, MatchType::PvpLegends}) {
        for (std::int32_t team = 0; team < metagame::GetPvPTeamCount(matchType); ++team) {
            protos::DataDeck& deck = *state.add_datadecks();
            deck.set_deckkey(std::string(metagame::GetDeckKey(matchType)));
            deck.set_deckid(team);
            // Team 0 takes heroes 0 to 4 and team 1 takes 5 to 9. With 7 heroes team 1 gets two
            // and a third team gets an empty deck. Each mode starts again from the first hero, so
            // the same ones serve in all.
            for (int slot = team * TeamSize; slot < std::min(state.heroes_size(), (team + 1) * TeamSize); ++slot) {
                deck.add_heroids(state.heroes(slot).id());
            }
        }
    }
    return state;
}

}  // namespace

const House& House::Get(const RouteContext& context) {
    return OwnConfig<House>(context, "house");
}

bool IsHouseClub(std::string_view playerId) {
    // Only the prefix is compared, so no other account may have an id that begins with it.
    return playerId.starts_with(IdPrefix);
}

std::vector<std::string> GetHouseClubIds(const RouteContext& context) {
    std::vector<std::string> ids(House::Get(context).Clubs.size());
    // Numbers start at 1, so the first club is house-1. Clubs that change places in the content
    // also exchange accounts.
    for (std::size_t i = 0; i < ids.size(); ++i) ids[i] = std::string(IdPrefix) + std::to_string(i + 1);
    return ids;
}

// As the content describes them now. With accounts they are on leaderboards and in searches like everybody.
const AtLogin openHouse([](RouteContext& context) {
    const std::vector<std::string> ids = GetHouseClubIds(context);
    for (std::size_t i = 0; i < ids.size(); ++i) {
        Document& account = context.Documents().Open("accounts/" + ids[i]);
        const protos::AuthenticatePayload state = Describe(context, ids[i], House::Get(context).Clubs[i]);
        // Compared in encoded form, which covers every field that was set. An account that already
        // matches is left alone.
        if (protocol::Encode(account.Read<protos::AuthenticatePayload>()) == protocol::Encode(state)) continue;
        // Replaces the whole payload, so whatever else was stored in it for this club goes.
        account.Get<protos::AuthenticatePayload>() = state;
    }
    FoundHouseGuilds(context);
});

}  // namespace server
