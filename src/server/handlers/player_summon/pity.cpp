/*
 * Keeps one counter per summon type in the player's state: CountForPity raises it for each hero
 * that wasn't elite and clears it on an elite one, and IsEliteDue compares it with the summon's
 * EliteAfter.
 */
#include "server/handlers/player_summon/pity.h"

#include "metagame/heroes/hero/metagame_hero_config.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

namespace {

std::int32_t GetPromise(const RouteContext& context, const std::string& summonType) {
    const auto* summon = Config<metagame::MetagameHeroConfig>(context).Summons.Find(summonType);
    return summon ? summon->EliteAfter : 0;
}

}  // namespace

bool IsEliteDue(RouteContext& context, const std::string& summonType) {
    const std::int32_t promise = GetPromise(context, summonType);
    const auto& counters = context.State().dataplayersummon().pitycounterbytype();
    const auto counter = counters.find(summonType);
    // With an EliteAfter of 10, ten misses in a row bring the counter to 10 and the next hero is
    // due. A promise of 0, as for an unknown summon, is never due.
    return promise > 0 && counter != counters.end() && counter->second >= promise;
}

void CountForPity(RouteContext& context, const std::string& summonType, bool isElite) {
    if (GetPromise(context, summonType) < 1) return;
    std::int32_t& counter = (*context.State().mutable_dataplayersummon()->mutable_pitycounterbytype())[summonType];
    counter = isElite ? 0 : counter + 1;
}

}  // namespace server
