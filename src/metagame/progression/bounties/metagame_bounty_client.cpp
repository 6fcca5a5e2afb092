/*
 * Carries out the player's actions on the bounty board: fetching it, paying for a new one,
 * dispatching heroes and collecting rewards. Spending, dispatching and collecting change the local
 * caches first, and the request follows. After a paid refresh or a collection the answer brings a
 * new board, and TakeBoard decides whether it may replace the cached one.
 */
#include "metagame/progression/bounties/metagame_bounty_client.h"

#include <algorithm>
#include <utility>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/answered_state.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/hero/hero.h"
#include "metagame/progression/bounties/metagame_accomplishment_cache.h"
#include "metagame/progression/bounties/metagame_bounty_cache.h"
#include "metagame/progression/bounties/metagame_bounty_config.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "protocol/base.pb.h"
#include "protocol/collect_bounty.pb.h"
#include "protocol/collect_bounty_rewards.pb.h"
#include "protocol/data_bounty.pb.h"
#include "protocol/dispatch_heroes_bounty.pb.h"
#include "protocol/routes/bounty.h"

namespace metagame {

void MetagameBountyClient::GetBounties(SuccessCallback success, FailureCallback failure) {
    Refresh<routes::GetBounties>(
        protos::DefaultArgs(),
        [this, success = std::move(success)](const protos::DataBounty& answer) {
            Provider().BountyCache().UpdateCache(answer.slots());
            if (success) success();
        },
        std::move(failure));
}

// The answered board is used if the state taken with its request is still the latest. Otherwise a
// fresh one is fetched, with isBoardDue_ seeing to it that two such answers in a row start one
// fetch, not two.
void MetagameBountyClient::TakeBoard(const AnsweredState& state,
                                     const google::protobuf::RepeatedPtrField<protos::DataBountySlot>& slots) {
    if (state.IsLatest()) return Provider().BountyCache().UpdateCache(slots);
    // What was done on it since stays; new bounties come when the server knows of that.
    if (std::exchange(isBoardDue_, true)) return;
    Refresh<routes::GetBounties>(
        protos::DefaultArgs(),
        [this](const protos::DataBounty& answer) {
            // Reset on failure as well; if it stayed set, later outdated answers would return
            // early and no board would be fetched for them.
            isBoardDue_ = false;
            Provider().BountyCache().UpdateCache(answer.slots());
        },
        [this](const std::string&) { isBoardDue_ = false; });
}

void MetagameBountyClient::ForceRefresh(SuccessCallback success, FailureCallback failure) {
    Provider().CurrenciesCache().SpendCurrency(Provider().ConfigCache().BountyConfig().ForceRefreshCost,
                                               "RefreshBounty");
    // The state is taken after the spending above, so it stands for the moment of sending.
    Request<routes::BountyForceRefresh>(
        protos::DefaultArgs(),
        [this, state = AnsweredState(Provider()), success = std::move(success)](const protos::DataBounty& answer) {
            TakeBoard(state, answer.slots());
            if (success) success();
        },
        std::move(failure));
}

void MetagameBountyClient::DispatchHeroes(const std::string& slotId, const Heroes& heroes, SuccessCallback success,
                                          FailureCallback failure) {
    // Wrapped as a map with one entry, so that both overloads share the same path.
    DispatchHeroes({{slotId, heroes}}, std::move(success), std::move(failure));
}

void MetagameBountyClient::DispatchHeroes(const base::OrderedMap<std::string, Heroes>& heroesBySlot,
                                          SuccessCallback success, FailureCallback failure) {
    // With no slots there is nothing to send, but success is still called, before this returns.
    if (heroesBySlot.Empty()) {
        if (success) success();
        return;
    }
    protos::DispatchHeroesBountyArgs args;
    std::int32_t soloBounties = 0;
    // IsSoloMission throws for an id that isn't on the board. As this loop ends before the cache
    // is touched, no slot has been marked as dispatched by then.
    for (const auto& [slotId, heroes] : heroesBySlot) {
        protos::DispatchHeroesBounty& bounty = *args.add_bounty();
        bounty.set_slotid(slotId);
        for (const HeroPtr& hero : heroes) bounty.add_heroes(hero->Id());
        soloBounties += Provider().BountyCache().IsSoloMission(slotId) ? 1 : 0;
    }
    // The cache and the request read the same args, so the board shows the heroes that the server
    // is told of.
    Provider().BountyCache().OptDispatchHeroes(args);
    if (soloBounties > 0) Provider().QuestCache().OptNotifyStep("begin_solo_bounty_mission", soloBounties);
    Request<routes::BountyDispatchHeroes>(args, std::move(success), std::move(failure));
}

RewardsOutput MetagameBountyClient::CollectRewards(const std::vector<std::string>& slotIds, SuccessCallback success,
                                                   FailureCallback failure) {
    protos::CollectBountiesArgs args;
    MetagameBountyCache& board = Provider().BountyCache();
    std::vector<std::string> accomplishments;
    std::int32_t soloBounties = 0;
    for (const std::string& slotId : slotIds) {
        // The server gets each id, even if its slot isn't ready by the local clock; quests and
        // accomplishments count just those that are ToCollect.
        args.add_slotids(slotId);
        const Bounty::BountySlot& slot = board.GetCachedSlot(slotId);
        if (slot.GetState(Provider().SafeClock().Now()) != Bounty::BountySlotState::ToCollect) continue;
        accomplishments.push_back(slot.GetAccomplishment());
        soloBounties += slot.IsSoloSlot() ? 1 : 0;
    }
    // Has to come after the loop: OptCollectRewards turns the slots to Collected, and the loop
    // would then find none to count.
    RewardsOutput output = Rewards().ApplyRewards(board.OptCollectRewards(args), "BountyBoardRewards", true);
    MetagameQuestCache& quests = Provider().QuestCache();
    quests.OptNotifyStep("complete_solo_bounty_mission", soloBounties);
    // What isn't solo is team: five accomplishments with two solo bounties leave three.
    quests.OptNotifyStep("complete_team_bounty_mission", std::ssize(accomplishments) - soloBounties);
    // The new counts can raise the board's level, upon which the cache's ShouldRefresh turns true.
    for (const std::string& accomplishment : accomplishments) {
        Provider().AccomplishmentCache().OptIncrementAccomplishment(accomplishment);
    }
    // Sent once rewards, quests and accomplishments are updated, so the captured state includes
    // those changes.
    Request<routes::BountyCollectRewards>(
        args,
        [this, delivered = output.Delivered, state = AnsweredState(Provider()),
         success = std::move(success)](const protos::CollectBountyRewardsResponse& answer) {
            // The callback has its own copy of what was delivered, since the output itself goes
            // back to the caller.
            Rewards().SyncRewards(delivered, ToRewards(answer.rewards()));
            TakeBoard(state, answer.slots());
            if (success) success();
        },
        std::move(failure));
    // Holds what was applied locally, not the list in the server's answer.
    return output;
}

}  // namespace metagame
