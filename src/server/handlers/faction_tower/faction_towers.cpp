/*
 * Supplies a player's towers with challenges and refuses battles in a tower on its closed days.
 * GiveDailyChallenges runs at login, on a refresh and before GetFactionTower hands out a tower, so
 * the count is current even if midnight passed during a session. The day of the last supply is
 * kept in a record of its own, and further calls on that day add nothing.
 */
#include "server/handlers/faction_tower/faction_towers.h"

#include <algorithm>
#include <array>

#include "foundation/time/safe_clock.h"
#include "metagame/heroes/hero/factions.h"
#include "metagame/progression/towers/metagame_faction_tower_config.h"
#include "protocol/refresh_faction_towers.pb.h"
#include "protocol/routes/faction_tower.h"
#include "server/records/progression.pb.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

namespace {

// Each day brings new challenges; some of those that weren't used are kept.
void GiveDailyChallenges(RouteContext& context) {
    const auto& config = Config<metagame::MetagameFactionTowerConfig>(context);
    auto& memory = context.Own<records::TowerMemory>();
    const std::int64_t today = foundation::SafeClock::Midnight(context.Now());
    // Zero means that no day was recorded yet; without this case a new player would be paid for
    // all the days counted from zero.
    const std::int64_t days = memory.last_day() == 0 ? 0 : (today - memory.last_day()) / foundation::SecondsPerDay;
    memory.set_last_day(today);
    auto& towers = *context.State().mutable_datafactiontowers();
    for (const std::string_view faction : metagame::Factions::FactionList) {
        // Only missing towers are added, so a faction that joins the list later gets its tower
        // too.
        if (std::ranges::find(towers, faction, &protos::DataFactionTower::factionname) != towers.end()) continue;
        protos::DataFactionTower& tower = *towers.Add();
        tower.set_factionname(std::string(faction));
        tower.set_stageid(1);
        tower.set_remainingchallenges(config.DailyChallenges);
    }
    if (days < 1) return;
    for (protos::DataFactionTower& tower : towers) {
        const std::int64_t challenges = tower.remainingchallenges() + days * config.DailyChallenges;
        // A tower above the limit keeps what it has but gains nothing. With 2 challenges a day and
        // a limit of 5, four days turn 3 into 11, cut to 5; a tower that holds 7 would reach 15
        // and stays at 7.
        const auto most = std::max(tower.remainingchallenges(), config.MaxRemainingChallenges);
        tower.set_remainingchallenges(static_cast<std::int32_t>(std::min<std::int64_t>(challenges, most)));
    }
}

}  // namespace

protos::DataFactionTower& GetFactionTower(RouteContext& context, const std::string& faction) {
    GiveDailyChallenges(context);
    auto& towers = *context.State().mutable_datafactiontowers();
    const auto tower = std::ranges::find(towers, faction, &protos::DataFactionTower::factionname);
    Require(tower != towers.end(), "No such tower");
    return *tower;
}

void RequireOpenTower(RouteContext& context, battle::MatchType matchType) {
    const std::string faction(metagame::Factions::GetFactionNameForMatchType(matchType));
    const auto& config = Config<metagame::MetagameFactionTowerConfig>(context);
    // Who enters it in the last second of the day is let in.
    constexpr std::int64_t tolerance = 60;
    // The day is judged for now and for a minute ago. A tower open only on Monday lets in a battle
    // at 00:00:40 on Tuesday, as 60 seconds earlier it was still Monday; at 00:01:00 it refuses.
    const bool isOpen = std::ranges::any_of(
        std::array{context.Now(), context.Now() - tolerance},
        [&](std::int64_t time) { return config.IsValidWeekDay(faction, foundation::SafeClock::GetDayOfWeek(time)); });
    Require(isOpen, "A tower that is closed today");
}

const AtLogin giveDailyChallenges(GiveDailyChallenges);

const Serve<routes::RefreshFactionTowers> refreshFactionTowers([](RouteContext& context, const protos::DefaultArgs&) {
    GiveDailyChallenges(context);
    protos::RefreshFactionTowersResponse answer;
    *answer.mutable_datafactiontowers() = context.State().datafactiontowers();
    return answer;
});

}  // namespace server
