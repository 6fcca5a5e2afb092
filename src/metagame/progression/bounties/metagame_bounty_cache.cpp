/*
 * Holds the bounty board: slots by id, filled from the server's messages and changed locally when
 * heroes are dispatched or rewards collected. Each of these ends in Announce, which tells
 * observers and sets an alarm for the next moment at which time alone changes the board; the alarm
 * then calls Announce again. The level is worked out from the accomplishments known when the board
 * is filled, so those need to be loaded first, while a doubling that becomes known later is made
 * up for by MarkDoubled.
 */
#include "metagame/progression/bounties/metagame_bounty_cache.h"

#include <algorithm>
#include <limits>

#include "foundation/storage/local_persistence_player.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/items/iitem.h"
#include "metagame/economy/rewards/reward_helper.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/bounties/metagame_accomplishment_cache.h"
#include "metagame/progression/bounties/metagame_bounty_config.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "protocol/authenticate_payload.pb.h"
#include "protocol/collect_bounty.pb.h"
#include "protocol/dispatch_heroes_bounty.pb.h"

namespace metagame {

using Bounty::BountySlot;
using Bounty::BountySlotState;

namespace {

constexpr std::string_view DoublingFlag = "double_bounty_rewards";

}  // namespace

MetagameBountyCache::MetagameBountyCache(MetagameProvider& provider)
    : MetagameCache(provider), nextChange_(provider.SafeClock()) {}

void MetagameBountyCache::Announce() {
    const foundation::SafeClock& clock = Provider().SafeClock();
    const std::int32_t wait = Provider().ConfigCache().BountyConfig().TimeToNextRefresh(clock);
    // The maximum stands for never, when no refresh lies ahead. At 1000, with a refresh in 600
    // seconds and a bounty that finishes at 1200, the alarm is set for 1200.
    std::int64_t next = wait < 0 ? std::numeric_limits<std::int64_t>::max() : clock.Now() + wait;
    for (const auto& [id, slot] : slots_) {
        // Finish times that have passed, and the zero of idle slots, are left out; the minimum
        // would otherwise be a moment already gone.
        if (slot.FinishTime > clock.Now()) next = std::min(next, slot.FinishTime);
    }
    nextChange_.Set(next, [this] { Announce(); });
    NotifyObservers();
}

// The board may come before the news of the event that has doubled it.
void MetagameBountyCache::MarkDoubled() {
    for (auto& [id, slot] : slots_) {
        // The flag is asked for at the slot's own update time and not for now, just as in
        // UpdateCache, so both ways pick the same slots.
        if (Provider().PlayerEventsCache().IsFlagActive(DoublingFlag, slot.LastUpdateTime))
            RewardHelper::MarkDoubled(slot.Rewards, true);
    }
    NotifyObservers();
}

void MetagameBountyCache::OnLogin(const LoginData& login) {
    // Subscribed before the board is filled, and kept in a member that the next login overwrites.
    events_ = Provider().PlayerEventsCache().AddCacheObserverCallback([this] { MarkDoubled(); }, true);
    UpdateCache(login.Payload.databountyslot());
}

void MetagameBountyCache::UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataBountySlot>& slots) {
    slots_.Clear();
    for (const protos::DataBountySlot& slot : slots) {
        const bool isDoubled = Provider().PlayerEventsCache().IsFlagActive(DoublingFlag, slot.lastupdatetime());
        slots_[slot.slotid()] = BountySlot(slot, isDoubled);
    }
    // Remembered so that ShouldRefresh can tell when accomplishments made since then lead to
    // another level.
    level_ = Provider().ConfigCache().BountyConfig().GetBountyLevel(
        Provider().AccomplishmentCache().CachedAccomplishments());
    Announce();
}

void MetagameBountyCache::TakeSettledIds() {
    for (auto& [id, slot] : slots_) {
        // IsHeroOnBounty compares ids, so a hero whose id has changed is found again only after
        // the stored one is replaced too.
        for (std::string& heroId : slot.HeroIDs) heroId = CurrentId(heroId);
    }
}

bool MetagameBountyCache::IsHeroOnBounty(const IItem& hero) const {
    return std::ranges::any_of(slots_, [&](const auto& entry) {
        return std::ranges::find(entry.second.HeroIDs, hero.Id()) != entry.second.HeroIDs.end();
    });
}

// The slots are copies: what happens on the board later doesn't show in them.
std::vector<BountySlot> MetagameBountyCache::GetSoloSlots() const {
    std::vector<BountySlot> slots;
    for (const auto& [id, slot] : slots_) {
        if (slot.IsSoloSlot()) slots.push_back(slot);
    }
    return slots;
}

std::vector<BountySlot> MetagameBountyCache::GetTeamSlots() const {
    std::vector<BountySlot> slots;
    for (const auto& [id, slot] : slots_) {
        if (slot.IsTeamSlot()) slots.push_back(slot);
    }
    return slots;
}

bool MetagameBountyCache::HasQuestToCollect() const {
    const std::int64_t now = Provider().SafeClock().Now();
    return std::ranges::any_of(
        slots_, [now](const auto& entry) { return entry.second.GetState(now) == BountySlotState::ToCollect; });
}

bool MetagameBountyCache::ShouldRefresh() const {
    const MetagameBountyConfig& config = Provider().ConfigCache().BountyConfig();
    // An empty board or a changed level is reason enough, so the slots' ages matter only when
    // neither applies.
    if (slots_.Empty() || level_ != config.GetBountyLevel(Provider().AccomplishmentCache().CachedAccomplishments())) {
        return true;
    }
    return std::ranges::any_of(slots_, [this](const auto& entry) { return HasEnded(entry.second); });
}

bool MetagameBountyCache::HasEnded(const BountySlot& slot) const {
    const foundation::SafeClock& clock = Provider().SafeClock();
    const BountySlotState state = slot.GetState(clock.Now());
    // A slot with heroes out or rewards to collect never counts as ended, however old it is.
    return (state == BountySlotState::Waiting || state == BountySlotState::Collected) &&
           Provider().ConfigCache().BountyConfig().IsExpired(clock.Now(), clock.SameDayMidnight(), slot.LastUpdateTime);
}

bool MetagameBountyCache::AwaitsDoubling() const {
    const std::int64_t now = Provider().SafeClock().Now();
    const auto isDoubledAt = [this](std::int64_t moment) {
        return Provider().PlayerEventsCache().IsFlagActive(DoublingFlag, moment);
    };
    // A Waiting slot last updated while the flag was active doesn't count, as its rewards were
    // marked already. One last updated before that makes this true once the flag is active.
    return isDoubledAt(now) && std::ranges::any_of(slots_, [&](const auto& entry) {
               const BountySlot& slot = entry.second;
               return slot.GetState(now) == BountySlotState::Waiting && !isDoubledAt(slot.LastUpdateTime);
           });
}

void MetagameBountyCache::OptDispatchHeroes(const protos::DispatchHeroesBountyArgs& args) {
    const std::int64_t now = Provider().SafeClock().Now();
    for (const protos::DispatchHeroesBounty& bounty : args.bounty()) {
        BountySlot* slot = slots_.Find(bounty.slotid());
        if (!slot) continue;
        Provider().LocalPersistence().SetBountyStartTime(bounty.slotid(), now);
        // Begun at 5000 with a Duration of 3600, it finishes at 8600. Together with the heroes set
        // below, this makes an uncollected slot OnGoing.
        slot->FinishTime = now + slot->Duration;
        slot->HeroIDs.assign(bounty.heroes().begin(), bounty.heroes().end());
    }
    // Called once after the loop, so that the alarm takes the new finish times into account.
    Announce();
}

std::vector<Reward> MetagameBountyCache::OptCollectRewards(const protos::CollectBountiesArgs& args) {
    const std::int64_t now = Provider().SafeClock().Now();
    std::vector<Reward> rewards;
    for (const std::string& slotId : args.slotids()) {
        BountySlot* slot = slots_.Find(slotId);
        // Also makes a repeated id pay once: the first pass sets Collected, and the second no
        // longer finds the slot ToCollect.
        if (!slot || slot->GetState(now) != BountySlotState::ToCollect) continue;
        rewards.insert(rewards.end(), slot->Rewards.begin(), slot->Rewards.end());
        slot->HeroIDs.clear();
        slot->Collected = true;
        slot->FinishTime = 0;
        Provider().LocalPersistence().ForgetBounty(slotId);
    }
    Announce();
    return rewards;
}

}  // namespace metagame
