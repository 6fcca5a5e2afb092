/*
 * Builds the view of a player that others get, from the stored account and without changing it.
 * ShowPlayer collects the basic facts and lets ShowDeck translate each requested team.
 * GetTeamPower feeds the same view into the game's own model to get a number, while the route adds
 * what depends on the one who asks, the friendship, and the guild.
 */
#include "metagame/framework/player/public_player_profile.h"
#include "metagame/heroes/gear/metagame_gear_config.h"
#include "metagame/heroes/hero/metagame_hero_config.h"
#include "protocol/get_public_player_profile.pb.h"
#include "protocol/routes/player.h"
#include "server/handlers/friends/friendships.h"
#include "server/handlers/guild/guild.h"
#include "server/handlers/player/public_profile.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {
namespace {

// A team as others see it: one entry for each slot, with what the hero in it wears.
protos::DataPublicDeck ShowDeck(const protos::DataDeck& deck, const protos::AuthenticatePayload& state) {
    protos::DataPublicDeck shown;
    shown.set_deckkey(deck.deckkey());
    shown.set_deckid(deck.deckid());
    for (const std::string& heroId : deck.heroids()) {
        // The slot is added before the hero is looked up. An id that matches no hero leaves it
        // blank, so the heroes after it keep their places in the team.
        protos::DataHero& slot = *shown.add_heroes();
        for (const protos::DataInventoryHero& hero : state.heroes()) {
            if (hero.id() != heroId) continue;
            // Others get the id of the kind of hero here, not the id of this player's own copy, by
            // which teams and gear refer to it.
            slot.set_id(hero.iteminfoid());
            slot.set_tier(hero.tier());
            slot.set_baselevel(hero.baselevel());
            slot.set_isresonated(hero.isresonated());
            for (const protos::DataGear& gear : state.datagears()) {
                // Gear names its wearer by the id of the copy, so two heroes of the same kind
                // don't share what they wear.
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

// The answer has no friendship and no guild yet; the route below fills them in.
protos::GetPublicPlayerProfileResponse ShowPlayer(RouteContext& context, const std::string& playerId,
                                                  std::span<const std::string> deckKeys) {
    const auto& state = context.Account(playerId).Read<protos::AuthenticatePayload>();
    const protos::DataPlayer& player = state.dataplayer();
    protos::GetPublicPlayerProfileResponse profile;
    profile.set_publicid(playerId);
    profile.set_username(player.username());
    profile.set_campaignstageid(player.campaignstageid());
    profile.set_clubbadgemask(player.clubbadgemask());
    profile.set_servernumber(player.servernumber());
    *profile.mutable_resonation() = state.dataresonation();
    for (const std::string& key : deckKeys) {
        for (const protos::DataDeck& deck : state.datadecks()) {
            // A key can have several decks, of which the one with id 0 is shown. A key without
            // such a deck gets no entry in the map, so callers can't count on finding every key
            // they asked for.
            if (deck.deckkey() == key && deck.deckid() == 0) (*profile.mutable_decks())[key] = ShowDeck(deck, state);
        }
    }
    return profile;
}

std::int32_t GetTeamPower(RouteContext& context, const std::string& playerId, battle::MatchType matchType) {
    const std::string deckKey(metagame::GetDeckKey(matchType));
    // The span covers the one local key, which lives until the whole expression is done. Taking
    // the power from the public view means that it rests on the same heroes and gear that others
    // are shown.
    return metagame::PublicPlayerProfile(ShowPlayer(context, playerId, {&deckKey, 1}),
                                         Config<metagame::MetagameHeroConfig>(context),
                                         Config<metagame::MetagameGearConfig>(context))
        .GetPower(deckKey);
}

const Serve<routes::GetPublicPlayerProfile> getPublicPlayerProfile([](RouteContext& context,
                                                                      const protos::GetPublicPlayerProfileArgs& args) {
    const std::vector<std::string> deckKeys(args.deckkeys().begin(), args.deckkeys().end());
    protos::GetPublicPlayerProfileResponse answer = ShowPlayer(context, args.publicid(), deckKeys);
    // This is the status between the asking player and the one shown, so it can't come from the
    // shown account alone.
    answer.set_friendshipstatus(Friendships(context).GetStatus(args.publicid()));
    // For a player without a guild the guild's fields stay at their defaults.
    if (const std::optional<Guild> guild = Guild::Find(context, args.publicid())) {
        answer.set_hasguild(true);
        answer.set_guildid(guild->Data().id());
        answer.set_guildname(guild->Data().name());
        answer.set_guildlanguage(guild->Data().language());
        answer.set_guildbadgemask(guild->Data().badgemask());
    }
    return answer;
});

}  // namespace server
