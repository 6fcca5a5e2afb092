/*
 * Looks up which rewards a place on the ladder earns, from lists that are read from the front.
 */
#include "server/handlers/pvp/pvp_rules.h"

#include <algorithm>

#include "server/own_config.h"

namespace server {

const PvPRules& PvPRules::Get(const RouteContext& context) {
    return OwnConfig<PvPRules>(context, "pvp");
}

// The entry for all others has 0 and can't raise this: 10, 100 and 0 give 100.
std::int64_t PvPRules::Mode::LastOwnPosition() const {
    std::int64_t last = 0;
    for (const std::vector<PlaceRewards>& places : {DailyRewards, SeasonRewards}) {
        for (const PlaceRewards& place : places) last = std::max(last, place.LastPosition);
    }
    return last;
}

// The first entry that fits is taken, so they must ascend, with 0 last. With 1, 10 and 0, place 7
// gets the second; a place below 1 gets nothing.
const std::vector<metagame::Reward>& PvPRules::GetRewards(const std::vector<PlaceRewards>& places,
                                                          std::int64_t position) {
    static const std::vector<metagame::Reward> none;
    const auto place = std::ranges::find_if(places, [position](const PlaceRewards& each) {
        return each.LastPosition == 0 || position <= each.LastPosition;
    });
    return place == places.end() || position < 1 ? none : place->Rewards;
}

}  // namespace server
