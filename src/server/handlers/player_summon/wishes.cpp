/*
 * Keeps the hero that a player picked for a summon in a map by summon type, and gives it back when
 * asked. The route checks a choice before it writes it, while GetWishedHero reads the map first
 * and falls back on the first hero on offer.
 */
#include "server/handlers/player_summon/wishes.h"

#include "metagame/heroes/hero/factions.h"
#include "metagame/heroes/summon/metagame_player_summon_cache.h"
#include "protocol/routes/player_summon.h"
#include "protocol/set_player_summon_selected_hero_type.pb.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using metagame::MetagamePlayerSummonCache;

std::string GetWishedHero(RouteContext& context, const std::string& summonType) {
    const auto& wishes = context.State().dataplayersummon().selectedherobytype();
    const auto wish = wishes.find(summonType);
    if (wish != wishes.end()) return wish->second;
    const auto offered = MetagamePlayerSummonCache::GetStargazingHeroes(Config<metagame::MetagameHeroConfig>(context));
    // Other summon types have no default, so without a saved wish they give an empty string. The
    // list is tested before front(), which must not be called on an empty one.
    return summonType == "stargazing" && !offered.empty() ? offered.front()->Id : std::string();
}

// What can't be chosen is ignored, as the game does.
const Serve<routes::SetPlayerSummonSelectedHeroType> setSelectedHeroType(
    [](RouteContext& context, const protos::SetPlayerSummonSelectedHeroTypeArgs& args) {
        const auto* hero = Config<metagame::MetagameHeroConfig>(context).FindHero(args.herotype());
        // The null test has to stay ahead of the next check, which dereferences hero.
        if (!hero || args.summontype() != "stargazing") return;
        if (!MetagamePlayerSummonCache::ValidateHeroTypeForStargazing(*hero)) return;
        auto& wishes = *context.State().mutable_dataplayersummon()->mutable_selectedherobytype();
        wishes[args.summontype()] = args.herotype();
    });

}  // namespace server
