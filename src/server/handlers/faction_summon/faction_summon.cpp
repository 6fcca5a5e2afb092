/*
 * Manages which factions a player can summon from: a free one that changes daily, and others that
 * are paid for. TakeTurns brings the list up to date at login and when the client fetches it;
 * selecting and unlocking work on the list as it then stands. They share one rule: index 0 of the
 * unlocked list belongs to the free faction, and bought ones are appended behind it.
 */
#include "protocol/routes/faction_summon.h"

#include <algorithm>

#include "foundation/time/safe_clock.h"
#include "metagame/heroes/summon/metagame_faction_summon_config.h"
#include "protocol/get_faction_summon.pb.h"
#include "protocol/select_faction_summon.pb.h"
#include "protocol/unlock_faction_summon.pb.h"
#include "server/handlers/economy/balances.h"
#include "server/moments.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

namespace {

bool IsUnlocked(RouteContext& context, const std::string& faction) {
    const auto& unlocked = context.State().datafactionsummon().unlockedfactions();
    return std::ranges::find(unlocked, faction) != unlocked.end();
}

// The first faction is open for a day, then it's another one's turn. Behind it stand those that were paid for; they stay,
// also when their own day comes. Until the client asks it goes on as it was.
void TakeTurns(RouteContext& context) {
    const auto& config = Config<metagame::MetagameFactionSummonConfig>(context);
    protos::DataFactionSummon& summon = *context.State().mutable_datafactionsummon();
    const std::int64_t today = foundation::SafeClock::Midnight(context.Now());
    const std::int64_t tomorrow = today + foundation::SecondsPerDay;
    // The stored time is the midnight at which the next turn is due, so missed days can be counted
    // from it. If it was due at the start of Tuesday and the player returns on Thursday, tomorrow
    // is the start of Friday and three turns are taken.
    const std::int64_t end = NoLaterThan(tomorrow, summon.unixrefreshat());
    // New players begin with the faction that they were given.
    const std::int64_t turns = end == 0 ? 0 : (tomorrow - end) / foundation::SecondsPerDay;
    // Stored before the early return, because a new player's first visit has to start the count
    // although it takes no turn.
    summon.set_unixrefreshat(tomorrow);
    if (turns == 0 || config.FactionSequence.empty()) return;
    std::string faction = summon.unlockedfactions().empty() ? std::string() : summon.unlockedfactions(0);
    for (std::int64_t turn = 0; turn < turns; ++turn) faction = config.GetNextFaction(faction);
    if (summon.unlockedfactions().empty()) summon.add_unlockedfactions();
    summon.set_unlockedfactions(0, faction);
    // A choice that rested on the previous free faction falls to the new one; a bought faction
    // stays selected.
    if (!IsUnlocked(context, summon.selectedfaction())) summon.set_selectedfaction(faction);
}

}  // namespace

const AtLogin takeTurns(TakeTurns);

const Serve<routes::GetFactionSummon> getFactionSummon([](RouteContext& context, const protos::DefaultArgs&) {
    TakeTurns(context);
    protos::GetFactionSummonResponse answer;
    *answer.mutable_datafactionsummon() = context.State().datafactionsummon();
    return answer;
});

const Serve<routes::SelectFactionSummon> selectFactionSummon([](RouteContext& context,
                                                                const protos::SelectFactionSummonArgs& args) {
    Require(IsUnlocked(context, args.faction()), "The player doesn't have that faction");
    context.State().mutable_datafactionsummon()->set_selectedfaction(args.faction());
});

const Serve<routes::UnlockFactionSummon> unlockFactionSummon([](RouteContext& context,
                                                                const protos::UnlockFactionSummonArgs& args) {
    const auto& config = Config<metagame::MetagameFactionSummonConfig>(context);
    const bool exists = std::ranges::find(config.FactionSequence, args.faction()) != config.FactionSequence.end();
    // Today's free faction counts as unlocked too, so it can't be bought on its day. The test
    // comes before Spend, so nobody pays for a faction they already have.
    Require(exists && !IsUnlocked(context, args.faction()), "The faction can't be unlocked");
    Spend(context, config.Cost);
    protos::DataFactionSummon& summon = *context.State().mutable_datafactionsummon();
    summon.add_unlockedfactions(args.faction());
    summon.set_selectedfaction(args.faction());
});

}  // namespace server
