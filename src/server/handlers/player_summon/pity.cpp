#include "server/handlers/player_summon/pity.h"

#include "base/ordered_map.h"
#include "server/own_config.h"
#include "server/route.h"

namespace server {

namespace {

struct SummonRules {
    base::OrderedMap<std::string, std::int32_t> EliteAfter;  // by type of summon; others promise nothing
    FIELDS(EliteAfter)
};

const std::int32_t* FindPromise(const RouteContext& context, const std::string& summonType) {
    return OwnConfig<SummonRules>(context, "summons").EliteAfter.Find(summonType);
}

}  // namespace

bool IsEliteDue(RouteContext& context, const std::string& summonType) {
    const std::int32_t* promise = FindPromise(context, summonType);
    const auto& counters = context.State().dataplayersummon().pitycounterbytype();
    const auto counter = counters.find(summonType);
    return promise && counter != counters.end() && counter->second >= *promise;
}

void CountForPity(RouteContext& context, const std::string& summonType, bool isElite) {
    if (!FindPromise(context, summonType)) return;
    std::int32_t& counter = (*context.State().mutable_dataplayersummon()->mutable_pitycounterbytype())[summonType];
    counter = isElite ? 0 : counter + 1;
}

}  // namespace server
