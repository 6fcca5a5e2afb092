/*
 * Collects heroes and minions to add or remove and applies them in PreGameUpdate. Requests between
 * updates just fill heroesScheduled_ and minionsScheduled_. The update first clears out the dead,
 * which frees their places, then lets heroes in, then settles the minion count. displacement_
 * lends out a place per follower, so what GetNext gave has to go back through Retrieve. After a
 * change to followers_, the attack component gets the new list.
 */
#include "battle/components/heroes/hero_shooter_main_component.h"

#include <algorithm>
#include <limits>

#include "battle/components/heroes/hero_shooter_attack_component.h"
#include "battle/components/heroes/hero_shooter_component.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/data/attack_chain.h"
#include "battle/simulation/data/simulation_data.h"
#include "battle/simulation/events/hero_events.h"
#include "battle/simulation/events/prop_events.h"

namespace battle {

void HeroShooterMainComponent::Awake() {
    Events().Subscribe<&HeroShooterMainComponent::OnPropFenceDestroyed>(this);
    Events().Subscribe<&HeroShooterMainComponent::OnPropUnspawned>(this);
}

void HeroShooterMainComponent::AddHero(std::shared_ptr<HeroData> data) {
    heroesScheduled_.push_back(std::move(data));
}

void HeroShooterMainComponent::AddHero(std::string_view heroKey) {
    const auto& heroes = simulation_.SimulationData().DynamicHeroesData;
    const auto hero = std::ranges::find(heroes, heroKey, [](const auto& data) { return data->HeroKey; });
    if (hero != heroes.end()) AddHero(*hero);
}

void HeroShooterMainComponent::AddMinions(int64_t count) {
    // Gains and losses add up until the next update: 5 and -2 leave 3 to add. Limiting each count
    // to the int range keeps the 64-bit sum far from overflow.
    minionsScheduled_ += std::clamp<int64_t>(count, std::numeric_limits<int>::min(), std::numeric_limits<int>::max());
}

void HeroShooterMainComponent::OnPropFenceDestroyed(const OnPropFenceDestroyedEvent& fence) {
    // A fence that is reported destroyed twice still gives its minions once.
    if (std::ranges::find(countedFenceIds_, fence.EntityId) != countedFenceIds_.end()) return;
    countedFenceIds_.push_back(fence.EntityId);
    AddMinions(fence.HitPoints);
}

void HeroShooterMainComponent::OnPropUnspawned(const OnPropUnspawnedEvent& prop) {
    // The next fence can get the same id.
    std::erase(countedFenceIds_, prop.EntityId);
}

void HeroShooterMainComponent::UpgradeStats() {
    // What each level adds to the attacks per second.
    constexpr Fix64 AttacksPerSec[] = {Fix64(17) / 10, 2, 5};
    // upgradeLevel_ starts at 1, so index 0 holds the first step: 1.7, then 2, then 5 are added,
    // 8.7 in all. At level 4 the call returns before it publishes anything.
    if (upgradeLevel_ > static_cast<int>(std::size(AttacksPerSec))) return;
    Events().Publish(EntityId(), Tick(), OnHeroUpgradeStatsEvent{.EntityId = EntityId()});
    if (Entity()->HasComponent<HeroAttackComponent>()) {
        AttackChain& chain = *hero_.HeroData().AutoAttackChain;
        const auto blocks = static_cast<int>(chain.Blocks().size());
        // The first block id of the chain moves up by one and stops at the last index: with 4
        // blocks, 2 becomes 3 and 3 stays.
        if (auto& ids = chain.GetBlockIds(); !ids.empty() && ids.front() < blocks - 1) ++ids.front();
    }
    hero_.Stats().AttacksPerSec.AddAbsolute(AttacksPerSec[upgradeLevel_ - 1]);
    ++upgradeLevel_;
}

void HeroShooterMainComponent::PreGameUpdate(int tick, int /*tickReal*/) {
    if (RemoveDeadFollowers()) TellMinions();
    if (LetHeroesJoin(tick)) TellMinions();
    const bool hasAdded = AddScheduledMinions(tick);
    const bool hasRemoved = RemoveScheduledMinions(tick);
    // Minions that couldn't be added or removed in this tick are dropped and not tried again.
    minionsScheduled_ = 0;
    if (hasAdded || hasRemoved) TellMinions();
}

bool HeroShooterMainComponent::RemoveDeadFollowers() {
    const std::size_t count = followers_.size();
    // Goes backwards because TakeOut erases at i, which shifts just the entries already looked at.
    for (std::size_t i = count; i-- > 0;) {
        if (!followers_[i]->IsAlive()) TakeOut(i);
    }
    return followers_.size() != count;
}

bool HeroShooterMainComponent::LetHeroesJoin(int tick) {
    const std::size_t count = followers_.size();
    while (!heroesScheduled_.empty() && static_cast<int>(followers_.size()) < displacement_.AvailableCount()) {
        const std::shared_ptr<HeroData> next = std::move(heroesScheduled_.front());
        heroesScheduled_.pop_front();
        AddFollower(*next, true, tick);
    }
    // Heroes left in the queue don't wait for a later tick.
    heroesScheduled_.clear();
    return followers_.size() != count;
}

bool HeroShooterMainComponent::AddScheduledMinions(int tick) {
    const std::size_t count = followers_.size();
    while (minionsScheduled_ >= 1 && displacement_.AvailableCount() > 0) {
        // A failed spawn gives its place back and leaves minionsScheduled_ as it was, so without
        // the break the loop could repeat the same try without end.
        if (!AddFollower(hero_.HeroData(), false, tick)) break;
        --minionsScheduled_;
    }
    return followers_.size() != count;
}

bool HeroShooterMainComponent::RemoveScheduledMinions(int tick) {
    const std::size_t count = followers_.size();
    for (std::size_t i = count; i-- > 0 && minionsScheduled_ < 0;) {
        // Held as a copy, since TakeOut erases the entry in followers_ while the follower is still
        // needed below. Going from the back, the newest minions leave first.
        const ComponentRef<HeroComponent> follower = followers_[i];
        // A follower with an attack of its own is a hero, and a loss of minions passes it by.
        if (follower->Entity()->HasComponent<HeroAttackComponent>()) continue;
        TakeOut(i);
        // Losing all its hit points makes the follower count as dead, and a dead
        // HeroShooterComponent leaves the pool in its own PreGameUpdate.
        follower->HP().TakeDamage(follower->HP().Hp);
        Events().Publish(follower->EntityId(), tick,
                         OnHeroDiedEvent{.EntityId = follower->EntityId(), .Team = follower->Team()});
        ++minionsScheduled_;
    }
    return followers_.size() != count;
}

bool HeroShooterMainComponent::AddFollower(const HeroData& data, bool isHero, int tick) {
    const Vec2 offset = displacement_.GetNext();
    // The clone's initial position is the main hero's plus the offset, which lets TakeOut find the
    // place again later. The spawn itself uses the main hero's current position.
    const std::shared_ptr<HeroData> clone = data.Clone(hero_.HeroData().InitialPosition + offset);
    const HeroParts parts{.IsMainHero = false, .WithAttack = isHero, .WithSkill = isHero, .WithStatistics = isHero};
    HeroComponent* follower = simulation_.EntityPool().SpawnHero(Position() + offset, clone, parts);
    if (!follower) {
        displacement_.Retrieve(offset);
        return false;
    }
    followers_.emplace_back(follower);
    Events().Publish(
        EntityId(), tick,
        OnHeroShooterSpawnedEvent{.EntityId = follower->EntityId(),
                                  .Team = follower->Team(),
                                  .HeroKey = clone->HeroKey,
                                  .AssetKey = clone->AssetKey,
                                  .Radius = clone->Stats->Radius,
                                  .MaxHP = follower->HP().MaxHp,
                                  .Position = follower->Position(),
                                  .InitialPosition = clone->InitialPosition,
                                  .IsNewHero = isHero,
                                  .HeroesCount = static_cast<int>(simulation_.EntityPool().HeroesComponents().size()),
                                  .MaxHeroesCount = Constants::MaxHeroesOnShooter});
    return true;
}

void HeroShooterMainComponent::TakeOut(std::size_t index) {
    // Undoes the sum made in AddFollower: with initial positions (5, 3) for the follower and (4,
    // 3) for the main hero, the place (1, 0) goes back. It has to come before the erase, which
    // drops the entry it reads.
    displacement_.Retrieve(followers_[index]->HeroData().InitialPosition - hero_.HeroData().InitialPosition);
    followers_.erase(followers_.begin() + static_cast<std::ptrdiff_t>(index));
}

void HeroShooterMainComponent::TellMinions() {
    if (auto* attack = Entity()->GetComponent<HeroShooterAttackComponent>()) attack->SetMinions(followers_);
}

void HeroShooterMainComponent::HashState(StateHash& hash) const {
    hash.Add(followers_.size(), heroesScheduled_.size(), minionsScheduled_, upgradeLevel_);
}

}  // namespace battle
