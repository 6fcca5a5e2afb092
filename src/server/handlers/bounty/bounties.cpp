/*
 * Runs the board of bounties, on which players send heroes away for a time and collect rewards
 * when they are back. The board is the list of slots in the player's state, and BountyMemory holds
 * the level that RefreshBoard last dealt it for. A slot is dealt by DealBoard, gets heroes and a
 * finish time from dispatchHeroes, and is emptied and marked as collected by
 * collectRewardsOfBounties. It then keeps its place until a later deal removes it. The time of a
 * slot's last update decides both when it is old and whether its rewards are doubled already.
 */
#include <algorithm>
#include <cstddef>
#include <map>
#include <optional>
#include <set>

#include "engine/device/guid.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/rewards/reward_helper.h"
#include "metagame/heroes/hero/hero_enricher.h"
#include "metagame/progression/bounties/bounty.h"
#include "metagame/progression/bounties/metagame_bounty_config.h"
#include "protocol/codec.h"
#include "protocol/collect_bounty.pb.h"
#include "protocol/collect_bounty_rewards.pb.h"
#include "protocol/dispatch_heroes_bounty.pb.h"
#include "protocol/routes/bounty.h"
#include "server/draw.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/economy/client_time.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/handlers/friends/friendships.h"
#include "server/handlers/player/accomplishments.h"
#include "server/handlers/player_events/player_events.h"
#include "server/handlers/quests/quest_steps.h"
#include "server/moments.h"
#include "server/records/progression.pb.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using metagame::MetagameBountyConfig;
using metagame::Bounty::BountySlot;
using metagame::Bounty::BountySlotState;

namespace {

// DealBoard fills the board up to these numbers for each kind, but takes nothing away to get down
// to them.
constexpr std::ptrdiff_t SoloSlots = 5;
constexpr std::ptrdiff_t TeamSlots = 1;

// All that the board may offer: content/server/bounties.json.
const protos::DataBounty& GetOffers(const RouteContext& context) {
    return context.OwnConfigs().As<protos::DataBounty>("bounties", [](const std::string& json) {
        auto offers = std::make_shared<protos::DataBounty>();
        const std::string problem = protocol::DecodeInto(*offers, json, protocol::Format::Json);
        // A file that can't be read stops the request with the reason, rather than passing for a
        // board without offers.
        if (!problem.empty()) throw std::runtime_error("bounties.json: " + problem);
        return offers;
    });
}

// The level isn't stored but worked out from the player's accomplishments at each call, so it can
// change within a request.
std::int32_t GetLevel(RouteContext& context) {
    MetagameBountyConfig::Accomplishments accomplishments;
    for (const auto& entry : context.State().dataaccomplishment()) accomplishments[entry.type()] = entry.count();
    return Config<MetagameBountyConfig>(context).GetBountyLevel(accomplishments);
}

// Also holds for heroes whose time is up but whose rewards are still to be collected. DealBoard
// therefore doesn't remove a finished bounty before it has paid.
bool IsAway(const protos::DataBountySlot& slot) {
    return !slot.collected() && !slot.heroids().empty();
}

// A refresh of the day had passed by then since the place was filled.
bool IsOld(RouteContext& context, const protos::DataBountySlot& slot, std::int64_t moment) {
    // The midnight belongs to the given moment, not to the present, so a caller can ask how things
    // stood a while ago.
    const std::int64_t midnight = foundation::SafeClock::Midnight(moment);
    return Config<MetagameBountyConfig>(context).IsExpired(moment, midnight, slot.lastupdatetime());
}

bool IsAmong(const google::protobuf::RepeatedPtrField<protos::DataBountySlot>& slots,
             const protos::DataBountySlot& offer) {
    // Missions are compared by name, because each deal gives a slot a new id.
    return std::ranges::find(slots, offer.missionname(), &protos::DataBountySlot::missionname) != slots.end();
}

// Nothing on the slot says that this has been done: a second call would make 10 into 40. DealBoard
// keeps track through the time of the last update.
void DoubleRewards(protos::DataBountySlot& slot) {
    for (protos::Reward& reward : *slot.mutable_rewards()) {
        if (metagame::RewardHelper::CanDouble(metagame::Reward(reward))) reward.set_amount(reward.amount() * 2);
    }
}

// Gives places other missions of the player's level: those that were old at that moment, or all. Heroes that are away
// finish theirs.
void DealBoard(RouteContext& context, std::optional<std::int64_t> oldAt) {
    auto& slots = *context.State().mutable_databountyslot();
    // A copy from before the removal, so that the draw below can still tell which missions were on
    // the board.
    const auto before = slots;
    // Without a moment, every slot goes whose heroes aren't away, collected ones included. With
    // one, a collected slot that isn't old stays, so collecting doesn't free a place at once.
    slots.erase(
        std::remove_if(slots.begin(), slots.end(),
                       [&](const auto& slot) { return !IsAway(slot) && (!oldAt || IsOld(context, slot, *oldAt)); }),
        slots.end());
    const auto& byLevel = Config<MetagameBountyConfig>(context).BountyRarityPerLevel;
    // Without rarities nothing new can be dealt. The check also keeps size() - 1 below from
    // wrapping round to a huge number.
    if (byLevel.empty()) return;
    // Levels beyond the table use its last row: with 10 rows, level 12 takes row 9.
    const auto& rarities = byLevel[std::min(byLevel.size() - 1, static_cast<std::size_t>(GetLevel(context)))];
    // At a log-in the board may be dealt before anything else has looked at the calendar.
    OpenDueEvents(context);
    const auto isDoubledAt = [&context](std::int64_t moment) {
        return IsEventFlagActive(context, "double_bounty_rewards", moment);
    };
    const bool isDoubled = isDoubledAt(context.Now());
    // It also holds for what was dealt before it began, unless heroes have left for it or others are to take its place.
    for (protos::DataBountySlot& slot : slots) {
        // Age is measured by the present here, even if the removal above used an earlier moment.
        // Such a slot must not get a new time below, or it would no longer be old.
        const bool isOpen = !slot.collected() && !IsAway(slot) && !IsOld(context, slot, context.Now());
        // A slot last updated while the event was on has its double rewards already.
        if (!isDoubled || !isOpen || isDoubledAt(slot.lastupdatetime())) continue;
        DoubleRewards(slot);
        // Marks the slot as doubled. If the event began at 1000, a slot from 900 is doubled at
        // 1200 and gets the time 1200; the next call sees that the event was on at 1200 and leaves
        // it alone.
        slot.set_lastupdatetime(context.Now());
    }
    for (const bool isTeam : {false, true}) {
        // A place for a friend's hero is what makes a team bounty.
        const auto isOfKind = [isTeam](const protos::DataBountySlot& slot) {
            return (slot.friendheroslotsamount() > 0) == isTeam;
        };
        std::vector<const protos::DataBountySlot*> offers;
        for (const protos::DataBountySlot& offer : GetOffers(context).slots()) {
            const bool hasRarity = std::ranges::find(rarities, offer.bountyrarity()) != rarities.end();
            // Leaves out missions still on the board, whether open, away or collected. The
            // pointers lead to the shared offers and not into the slots, so adding slots below
            // doesn't make them invalid.
            if (isOfKind(offer) && hasRarity && !IsAmong(slots, offer)) offers.push_back(&offer);
        }
        const std::ptrdiff_t taken = std::ranges::count_if(slots, isOfKind);
        // Slots that stayed count as taken: with 2 solo bounties away and 1 collected today, 2 of
        // 5 places are free. The lower bound covers a board that holds more than its number.
        const std::ptrdiff_t free = std::max<std::ptrdiff_t>(0, (isTeam ? TeamSlots : SoloSlots) - taken);
        const auto wasThere = [&before](const protos::DataBountySlot* offer) { return IsAmong(before, *offer); };
        for (const protos::DataBountySlot* offer : DrawOthers(context, offers, free, wasThere)) {
            protos::DataBountySlot& slot = *slots.Add();
            // The slot is a copy, so doubling its rewards leaves the shared offer as it is.
            slot = *offer;
            slot.set_slotid(engine::RandomGuid());
            slot.set_lastupdatetime(context.Now());
            if (isDoubled) DoubleRewards(slot);
        }
    }
}

// As the game expects it: another level of the player calls for other missions.
void RefreshBoard(RouteContext& context, std::int64_t oldAt) {
    auto& memory = context.Own<records::BountyMemory>();
    const std::int32_t level = GetLevel(context);
    // At the same level only old slots are replaced; after a change of level, all whose heroes
    // aren't away. Empty places are filled in either case, so a new player's board needs no step
    // of its own.
    DealBoard(context, memory.board_level() == level ? std::optional(oldAt) : std::nullopt);
    memory.set_board_level(level);
}

protos::DataBounty GetBoard(RouteContext& context) {
    protos::DataBounty board;
    *board.mutable_slots() = context.State().databountyslot();
    return board;
}

// The result points into the player's state. Don't keep it across DealBoard, which removes and
// adds slots.
protos::DataBountySlot& GetSlot(RouteContext& context, const std::string& slotId) {
    auto& slots = *context.State().mutable_databountyslot();
    const auto slot = std::ranges::find(slots, slotId, &protos::DataBountySlot::slotid);
    Require(slot != slots.end(), "No such bounty");
    return *slot;
}

bool IsHeroOfFriend(RouteContext& context, const std::string& heroId) {
    return std::ranges::any_of(
        Friendships(context).GetAll(protos::FriendshipStatus::approved), [&](const std::string& id) {
            // A friend without an account on this server is passed over, as there are no heroes to
            // look through.
            if (!context.HasAccount(id)) return false;
            const auto& heroes = context.Account(id).Read<protos::AuthenticatePayload>().heroes();
            return std::ranges::find(heroes, heroId, &protos::DataInventoryHero::id) != heroes.end();
        });
}

// The player's own heroes among those sent, who have to meet the requirements; friends lend the others. Guests don't go,
// nor do two of a kind.
metagame::HeroList GetSent(RouteContext& context, const protos::DispatchHeroesBounty& bounty) {
    const auto& config = Config<metagame::MetagameHeroConfig>(context);
    const metagame::HeroEnricher enricher(config, Config<metagame::MetagameGearConfig>(context));
    metagame::HeroList heroes;
    std::set<std::string> kinds;
    for (const std::string& id : bounty.heroes()) {
        // Counts the ids of friends' heroes too, which the check of kinds further down doesn't
        // reach.
        Require(std::ranges::count(bounty.heroes(), id) == 1, "A hero can't go twice");
        const auto& owned = context.State().heroes();
        const auto hero = std::ranges::find(owned, id, &protos::DataInventoryHero::id);
        if (hero == owned.end()) {
            // Friends' heroes are only looked up and don't get into the result, so the caller's
            // checks of number and requirements see the player's own.
            Require(IsHeroOfFriend(context, id), "A hero of nobody");
            continue;
        }
        // A time of expiry marks a guest. The insertion fails for a kind that is in the set
        // already.
        Require(hero->expiresat() == 0 && kinds.insert(hero->iteminfoid()).second, "A hero who can't go along");
        // dispatchHeroes writes the heroes of each bounty into its slot before it turns to the
        // next, so this also finds a hero sent twice within one request.
        for (const protos::DataBountySlot& slot : context.State().databountyslot()) {
            const auto& away = slot.heroids();
            Require(!IsAway(slot) || std::ranges::find(away, id) == away.end(), "A hero who is away already");
        }
        heroes.push_back(std::make_shared<metagame::Hero>(*hero));
        enricher.EnrichHero(*heroes.back(), heroes.back()->BaseLevel());
    }
    return heroes;
}

}  // namespace

const AtLogin refreshBounties([](RouteContext& context) {
    for (protos::DataBountySlot& slot : *context.State().mutable_databountyslot()) {
        // A slot can't have been dealt after the present, nor need longer than its full duration
        // from now. Both times are corrected before RefreshBoard, which judges age by the first.
        slot.set_lastupdatetime(NoLaterThan(context.Now(), slot.lastupdatetime()));
        slot.set_finishtime(NoLaterThan(context.Now() + slot.duration(), slot.finishtime()));
    }
    // Over a bad line, the server hears only after a refresh of heroes who left before it. The game tells of them first,
    // and then asks for the new missions.
    RefreshBoard(context, context.Now() - Grace);
});

const Serve<routes::GetBounties> getBounties([](RouteContext& context, const protos::DefaultArgs&) {
    RefreshBoard(context, context.Now());
    return GetBoard(context);
});

const Serve<routes::BountyForceRefresh> forceRefresh([](RouteContext& context, const protos::DefaultArgs&) {
    // Paying comes first, so a refusal there leaves the board as it was. The remembered level
    // stays untouched: if it has changed, the next RefreshBoard still deals for the new one.
    Spend(context, Config<MetagameBountyConfig>(context).ForceRefreshCost);
    DealBoard(context, std::nullopt);
    return GetBoard(context);
});

const Serve<routes::BountyDispatchHeroes> dispatchHeroes([](RouteContext& context,
                                                            const protos::DispatchHeroesBountyArgs& args) {
    std::int32_t soloBounties = 0;
    for (const protos::DispatchHeroesBounty& bounty : args.bounty()) {
        protos::DataBountySlot& data = GetSlot(context, bounty.slotid());
        const BountySlot slot(data, false);
        Require(slot.GetState(context.Now()) == BountySlotState::Waiting, "A bounty that isn't open");
        // Together with the next check, this lets own heroes fill a friend's place but not the
        // reverse: with 3 own places and 1 for a friend, 4 own heroes may go, or 3 and a friend's,
        // but not 2 and 2.
        Require(bounty.heroes_size() <= slot.PlayerHeroSlotsAmount + slot.FriendHeroSlotsAmount, "Too many heroes");
        const metagame::HeroList heroes = GetSent(context, bounty);
        Require(static_cast<std::int32_t>(heroes.size()) >= slot.PlayerHeroSlotsAmount, "Too few heroes");
        Require(slot.FulfillAllRequirements(heroes), "Heroes that don't fit the bounty");
        // The finish time comes from the server's clock and the slot's duration; the request has
        // no say in it.
        data.set_finishtime(context.Now() + slot.Duration);
        *data.mutable_heroids() = bounty.heroes();
        soloBounties += slot.IsSoloSlot() ? 1 : 0;
    }
    // One notice covers the whole request, with the number of solo bounties; team bounties don't
    // count for this step.
    if (soloBounties > 0) NotifyQuestStep(context, "begin_solo_bounty_mission", soloBounties);
});

const Serve<routes::BountyCollectRewards> collectRewardsOfBounties([](RouteContext& context,
                                                                      const protos::CollectBountiesArgs& args) {
    std::vector<metagame::Reward> rewards;
    std::int32_t soloBounties = 0;
    std::int32_t teamBounties = 0;
    for (const std::string& slotId : args.slotids()) {
        protos::DataBountySlot& data = GetSlot(context, slotId);
        const BountySlot slot(data, false);
        // Heroes come home by the game's clock, which may be a little ahead; and on a slow line they went later than
        // the player saw them go.
        constexpr std::int64_t tolerance = 60;
        // With a finish time of 1000, a request at 950 is judged as if it were 1010 and may
        // collect.
        const BountySlotState state = slot.GetState(context.Now() + tolerance);
        Require(state != BountySlotState::OnGoing, "A bounty whose heroes are still away");
        // A bounty with nothing to collect is passed over without a refusal, so the others in the
        // request still pay.
        if (state != BountySlotState::ToCollect) continue;
        // Gathered now and granted at the end, because RefreshBoard below may remove the slot.
        rewards.insert(rewards.end(), slot.Rewards.begin(), slot.Rewards.end());
        data.set_collected(true);
        // Without this, GetSent would go on taking the heroes for away.
        data.clear_heroids();
        data.set_finishtime(0);
        ++(slot.IsSoloSlot() ? soloBounties : teamBounties);
        // Accomplishments decide the level, which is why it is compared with the board's only
        // after the loop.
        CountAccomplishment(context, slot.GetAccomplishment());
    }
    NotifyQuestSteps(context,
                     {{"complete_solo_bounty_mission", soloBounties}, {"complete_team_bounty_mission", teamBounties}});
    // The game takes the answer for the board of the new level.
    if (context.Own<records::BountyMemory>().board_level() != GetLevel(context)) RefreshBoard(context, context.Now());
    protos::CollectBountyRewardsResponse answer;
    *answer.mutable_rewards() = GrantRewards(context, rewards);
    *answer.mutable_slots() = context.State().databountyslot();
    return answer;
});

}  // namespace server
