#include <algorithm>

#include "metagame/heroes/summon/metagame_faction_summon_config.h"
#include "protocol/get_faction_summon.pb.h"
#include "protocol/select_faction_summon.pb.h"
#include "protocol/unlock_faction_summon.pb.h"
#include "server/handlers/economy/balances.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

namespace {

bool IsUnlocked(RouteContext& context, const std::string& faction) {
    const auto& unlocked = context.State().datafactionsummon().unlockedfactions();
    return std::ranges::find(unlocked, faction) != unlocked.end();
}

}  // namespace

const Serve<routes::GetFactionSummon> getFactionSummon([](RouteContext& context, const protos::DefaultArgs&) {
    protos::GetFactionSummonResponse answer;
    *answer.mutable_datafactionsummon() = context.State().datafactionsummon();
    return answer;
});

const Serve<routes::SelectFactionSummon> selectFactionSummon(
    [](RouteContext& context, const protos::SelectFactionSummonArgs& args) {
        Require(IsUnlocked(context, args.faction()), "The player doesn't have that faction");
        context.State().mutable_datafactionsummon()->set_selectedfaction(args.faction());
    });

const Serve<routes::UnlockFactionSummon> unlockFactionSummon(
    [](RouteContext& context, const protos::UnlockFactionSummonArgs& args) {
        const auto& config = Config<metagame::MetagameFactionSummonConfig>(context);
        const bool exists = std::ranges::find(config.FactionSequence, args.faction()) != config.FactionSequence.end();
        Require(exists && !IsUnlocked(context, args.faction()), "The faction can't be unlocked");
        Spend(context, config.Cost);
        protos::DataFactionSummon& summon = *context.State().mutable_datafactionsummon();
        summon.add_unlockedfactions(args.faction());
        summon.set_selectedfaction(args.faction());
    });

}  // namespace server
